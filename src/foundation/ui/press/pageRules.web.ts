const known = new Set<string>();
const rules = new CSSStyleSheet();
document.adoptedStyleSheets = [...document.adoptedStyleSheets, rules];

/** Adds a rule to the page, once. */
export function needRule(rule: string): void {
  if (known.has(rule)) return;
  known.add(rule);
  rules.insertRule(rule);
}
