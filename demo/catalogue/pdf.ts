export interface Line {
  text: string;
  /** Stands at the right edge. */
  amount?: string;
  /** In points. */
  size?: number;
  isBold?: boolean;
}

const width = 595; // A4
const height = 842;
const margin = 56;

/** A PDF file of one page with these lines, which break where the page ends. */
export function writePdf(lines: Line[]) {
  let top = height - margin;
  const content = lines.flatMap(({ text, amount, size = 11, isBold = false }) => {
    const write = (part: string, left: number) =>
      `BT /${isBold ? 'Bold' : 'Plain'} ${size} Tf ${left.toFixed(1)} ${top.toFixed(1)} Td (${escapeText(part)}) Tj ET`;
    const parts = breakLine(text, Math.floor((width - 2 * margin) / (size * 0.52))).map(part => {
      top -= size * 1.6;
      return write(part, margin);
    });
    if (amount) parts.push(write(amount, width - margin - size * measureAmount(amount)));
    return parts;
  });
  return writeFile([
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] /Contents 6 0 R
      /Resources << /Font << /Plain 4 0 R /Bold 5 0 R >> >> >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica-Bold /Encoding /WinAnsiEncoding >>',
    `<< /Length ${content.join('\n').length} >>\nstream\n${content.join('\n')}\nendstream`,
  ]);
}

/** The objects, and at the end where each of them begins: so a reader finds them. */
function writeFile(objects: string[]) {
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const count = objects.length + 1;
  const end = `xref\n0 ${count}\n0000000000 65535 f \n${places.join('')}trailer
<< /Size ${count} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF`;
  // One byte for each character, as the encoding of the fonts has it.
  return Uint8Array.from(file + end, character => character.charCodeAt(0));
}

function breakLine(text: string, length: number) {
  return text.match(new RegExp(`.{1,${length}}(?= |$)`, 'g'))?.map(part => part.trim()) ?? [''];
}

/** Digits and "€" are as wide as each other, all else half as wide. The size of the type is 1. */
function measureAmount(amount: string) {
  return [...amount].reduce((sum, character) => sum + (/[\d€]/.test(character) ? 0.556 : 0.278), 0);
}

function escapeText(text: string) {
  const plain = text.replaceAll('’', "'").replace(/[\\()]/g, '\\$&');
  return plain.replaceAll('€', '\\200');
}
