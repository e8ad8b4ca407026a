import { Hono } from 'hono';
import config from '../../config/config.json' with { type: 'json' };

/** Takes what shoppers write to the customer service, and leads their browser back to the app. */
export const cases = new Hono().post('/servlet/servlet.WebToCase', async context => {
  const { orgId, retURL, email, description } =
    await context.req.parseBody<Record<string, string>>();
  // As the CRM does, it answers a refusal with a page that says nothing to the app.
  if (orgId !== config.SALESFORCE_FORM_ORGID || !retURL || !email) {
    return context.html('<p>The request could not be filed.</p>');
  }
  console.log(`\nRequest from ${email}: ${description || '(no message)'}\n`);
  return context.redirect(retURL, 303);
});
