const known = new Set<string>();
let rules: CSSStyleSheet | undefined;

/** Adds a rule to the page, once. */
export function needRule(rule: string): void {
  if (known.has(rule)) return;
  known.add(rule);
  if (!rules) {
    rules = new CSSStyleSheet();
    document.adoptedStyleSheets = [...document.adoptedStyleSheets, rules];
  }
  rules.insertRule(rule);
}
