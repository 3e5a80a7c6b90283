/*
 * Reads CSV in one pass over the bytes, with a flag for being inside quotes, and writes lines that
 * the same reader takes back.
 */
#include "engine/data/Csv.h"

#include <utility>

#include "engine/base/Text.h"

namespace engine {

std::vector<std::vector<std::string>> ParseCsv(std::string_view text) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  std::vector<std::vector<std::string>> rows;
  std::vector<std::string> row;
  std::string cell;
  bool quoted = false;
  auto endRow = [&] {
    row.push_back(std::exchange(cell, {}));
    // A row of one empty cell is an empty line and is dropped; "," gives two empty cells and
    // stays.
    if (row.size() > 1 || !row[0].empty()) rows.push_back(std::move(row));
    row.clear();
  };
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (quoted) {
      if (c != '"') cell += c;
      else if (i + 1 < text.size() && text[i + 1] == '"') cell += text[i++];
      else quoted = false;
    } else if (c == '"' && cell.empty()) {
      // Only a quote at the start of a cell opens quoting; in a"b it is an ordinary character.
      quoted = true;
    } else if (c == ',') {
      row.push_back(std::exchange(cell, {}));
    } else if (c == '\n') {
      endRow();
    } else if (c != '\r') {
      cell += c;
    }
  }
  // The last line may lack its line feed.
  endRow();
  return rows;
}

std::string CsvLine(std::span<const std::string> cells) {
  std::vector<std::string> quoted;
  for (const std::string& cell : cells) quoted.push_back('"' + Replace(cell, "\"", "\"\"") + '"');
  return Join(quoted, ",") + "\n";
}

}  // namespace engine
