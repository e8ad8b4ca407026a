/*
 * Turns a product into the content of its detail pages: an HTML description, short and full lists
 * of attributes, and addresses of documents. All attributes pass through one function, which gives
 * them the shape that the app's models expect. The full list is sorted into named groups, and what
 * fits none of them goes into the general one.
 */
import type { Feature } from '../../../src/features/catalogue/models/ProductAttributes';
import { featureGroups } from './featureGroups.ts';
import { getEnergyClass, type Product, type ProductFeature } from './product.ts';

/** All that the pages about a product's details tell. */
export function describeProduct(product: Product) {
  const { code, features } = product;
  const createAddress = (name: string) => `{origin}/online/_ui/documents/${code}/${name}.pdf`;
  return {
    description: writeDescription(product),
    topAttributes: features.slice(0, 5).map(createFeature),
    classifications: listGroups(product),
    manuals: [createAddress('manuale')],
    productFiches: [createAddress('scheda')],
    energyLabels: getEnergyClass(product) ? [createAddress('etichetta')] : [],
  };
}

/** In the markup that the shop's editors write. */
function writeDescription({ brand, kind, features, title }: Product) {
  // Four features are enough for the text; the top attributes above take five. Both follow the
  // order of the product's own list, from which some features may be absent.
  const points = features.slice(0, 4).map(({ label, text }) => `<li><b>${label}</b>: ${text}</li>`);
  return `
    <h2>${title}</h2>
    <p>${kind.text}</p>
    <ul>${points.join('')}</ul>
    <h3>Nella confezione</h3>
    <p>${[kind.name, ...(kind.box ?? []), "Manuale d'uso"].join(', ')}.</p>
    <p>${brand} lo garantisce per due anni. Se cambi idea, hai 30 giorni per restituirlo.</p>`;
}

function listGroups({ brand, code, ean, kind, features }: Product) {
  // Relies on the order of the tuple: width, height, depth, then weight.
  const [width, height, depth, weight] = kind.size;
  // Picks out what the named groups will show, so that the general group repeats none of it. A
  // feature whose name is in no group still appears there and isn't lost.
  const isGrouped = ({ name }: ProductFeature) =>
    Object.values(featureGroups).some(names => names.includes(name));
  const groups = Object.entries(featureGroups).map(([name, names]) => ({
    name,
    features: features.filter(feature => names.includes(feature.name)).map(createFeature),
  }));
  // Groups left without features are dropped, since a product may lack all that a group could
  // show. The general group, the sizes and the package contents have fixed entries, so they always
  // stay.
  return [
    {
      name: 'Caratteristiche generali',
      features: [
        createFeature({ name: 'marca', label: 'Marca', value: brand }),
        ...features.filter(feature => !isGrouped(feature)).map(createFeature),
        createFeature({ name: 'codice', label: 'Codice prodotto', value: code }),
        createFeature({ name: 'ean', label: 'Codice EAN', value: ean }),
      ],
    },
    ...groups.filter(group => group.features.length > 0),
    {
      name: 'Dimensioni e peso',
      features: [
        createFeature({ name: 'width', label: 'Larghezza', value: width, unit: 'cm' }),
        createFeature({ name: 'height', label: 'Altezza', value: height, unit: 'cm' }),
        createFeature({ name: 'depth', label: 'Profondità', value: depth, unit: 'cm' }),
        createFeature({ name: 'weight', label: 'Peso', value: weight, unit: 'kg' }),
      ],
    },
    {
      name: "Contenuto dell'imballo",
      features: [...(kind.box ?? []), "Manuale d'uso"].map(name =>
        createFeature({ name, label: name, value: 'Incluso' }),
      ),
    },
  ];
}

interface FeatureParts {
  name: string;
  label: string;
  value: number | string;
  unit?: string;
}

/** These tell one product from all others, or are the same for most. */
const notCompared = ['codice', 'ean'];

/**
 * Numbers get Italian separators here, so 59.5 becomes "59,5". Strings pass unchanged, which is
 * why a barcode must come as a string: as a number it would be split by dots. Package contents are
 * recognised by their value "Incluso" and left out of comparisons.
 */
function createFeature({ name, label, value, unit }: FeatureParts): Feature {
  return {
    code: name,
    name: label,
    comparable: value !== 'Incluso' && !notCompared.includes(name),
    featureValues: [{ value: value.toLocaleString('it') }],
    featureUnit: unit ? { symbol: unit } : undefined,
  };
}
