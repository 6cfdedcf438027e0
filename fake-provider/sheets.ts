import { crc32 } from 'node:zlib'
import { pdf } from './pdf'

/** The rows of an exported table. The first row contains the column names. */
export type Sheet = (string | number)[][]

const file = (content: BodyInit, type: string) => new Response(content, { headers: { 'Content-Type': type } })

export const asCsv = (sheet: Sheet) =>
  file(
    sheet.map(row => row.map(cell => `"${String(cell).replaceAll('"', '""')}"`).join(',')).join('\r\n'),
    'text/csv; charset=UTF-8',
  )

export const asPdf = (sheet: Sheet) => pdf(...sheet.map(row => row.join('   ')))

/** Returns a record of the old binary Excel format (BIFF): its number, its length and its content. */
function biffRecord(number: number, ...parts: Buffer[]) {
  const content = Buffer.concat(parts)
  return Buffer.concat([shorts(number, content.length), content])
}

const shorts = (...values: number[]) => Buffer.from(Uint16Array.from(values).buffer)

export function asXls(sheet: Sheet) {
  const cells = sheet.flatMap((cellsOfRow, row) =>
    cellsOfRow.map((cell, column) => {
      const text = Buffer.from(String(cell).slice(0, 255), 'latin1')
      return biffRecord(4, shorts(row, column), Buffer.from([0, 0, 0, text.length]), text)
    }),
  )
  const content = Buffer.concat([biffRecord(9, shorts(2, 0x10)), ...cells, biffRecord(10)])
  return file(content, 'application/vnd.ms-excel')
}

/** Returns a ZIP archive of the files, without compression. */
function zip(files: Record<string, string>) {
  const local: Buffer[] = []
  const directory: Buffer[] = []
  let offset = 0
  for (const [path, text] of Object.entries(files)) {
    const [name, content] = [Buffer.from(path), Buffer.from(text)]
    const facts = Buffer.alloc(26)
    facts.writeUInt16LE(20, 0)
    facts.writeUInt16LE(0x21, 8)
    facts.writeUInt32LE(crc32(content), 10)
    facts.writeUInt32LE(content.length, 14)
    facts.writeUInt32LE(content.length, 18)
    facts.writeUInt16LE(name.length, 22)
    const place = Buffer.alloc(14)
    place.writeUInt32LE(offset, 10)
    const entry = Buffer.concat([Buffer.from('PK\x03\x04'), facts, name, content])
    local.push(entry)
    directory.push(Buffer.from('PK\x01\x02'), shorts(20), facts, place, name)
    offset += entry.length
  }
  const index = Buffer.concat(directory)
  const end = Buffer.alloc(18)
  end.writeUInt16LE(local.length, 4)
  end.writeUInt16LE(local.length, 6)
  end.writeUInt32LE(index.length, 8)
  end.writeUInt32LE(offset, 12)
  return Buffer.concat([...local, index, Buffer.from('PK\x05\x06'), end])
}

const escaped = (cell: string | number) => String(cell).replaceAll('&', '&amp;').replaceAll('<', '&lt;')

export function asXlsx(sheet: Sheet) {
  const rows = sheet.map(
    row => `<row>${row.map(cell => `<c t="inlineStr"><is><t>${escaped(cell)}</t></is></c>`).join('')}</row>`,
  )
  const office = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
  const main = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main'
  const packaged = 'http://schemas.openxmlformats.org/package/2006'
  const type = 'application/vnd.openxmlformats-officedocument.spreadsheetml'
  const relation = (kind: string, target: string) =>
    `<Relationships xmlns="${packaged}/relationships"><Relationship Id="r1" Type="${office}/${kind}" Target="${target}"/></Relationships>`
  const content = zip({
    '[Content_Types].xml': `<Types xmlns="${packaged}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/book.xml" ContentType="${type}.sheet.main+xml"/><Override PartName="/sheet.xml" ContentType="${type}.worksheet+xml"/></Types>`,
    '_rels/.rels': relation('officeDocument', 'book.xml'),
    'book.xml': `<workbook xmlns="${main}" xmlns:r="${office}"><sheets><sheet name="Signups" sheetId="1" r:id="r1"/></sheets></workbook>`,
    '_rels/book.xml.rels': relation('worksheet', 'sheet.xml'),
    'sheet.xml': `<worksheet xmlns="${main}"><sheetData>${rows.join('')}</sheetData></worksheet>`,
  })
  return file(content, `${type}.sheet`)
}
