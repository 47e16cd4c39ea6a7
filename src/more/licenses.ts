import { ARTWORK_CREDIT } from '@/foundation/figure/anatomy';

interface LicenseCredit {
  name: string;
  use: string;
  license: string;
  copyright: string;
  text: string;
}

const MIT = `Permission is hereby granted, free of charge, to any person obtaining a copy of this software and associated documentation files (the "Software"), to deal in the Software without restriction, including without limitation the rights to use, copy, modify, merge, publish, distribute, sublicense, and/or sell copies of the Software, and to permit persons to whom the Software is furnished to do so, subject to the following conditions:

The above copyright notice and this permission notice shall be included in all copies or substantial portions of the Software.

THE SOFTWARE IS PROVIDED "AS IS", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE AUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM, OUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE SOFTWARE.`;

/**
 * The license name is read from ARTWORK_CREDIT but the text is fixed here, so the two have to be
 * kept in step.
 */
export const LICENSE_CREDITS: readonly LicenseCredit[] = [
  {
    name: `${ARTWORK_CREDIT.name} ${ARTWORK_CREDIT.version}`,
    use: 'Карта мышц для фигуры тела',
    license: ARTWORK_CREDIT.license,
    copyright: ARTWORK_CREDIT.copyright,
    text: MIT,
  },
];
