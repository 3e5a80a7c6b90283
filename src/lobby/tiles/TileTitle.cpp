/*
 * Puts line breaks into a title, either by filling lines word by word or by replacing a single
 * blank.
 */
#include "lobby/tiles/TileTitle.h"

#include "engine/base/Text.h"

namespace lobby {
namespace {

std::string Wrap(const std::string& title, int charsInLine) {
  std::string lines, line;
  for (const std::string& word : Split(title, " ")) {
    // With a limit of 8, "The Big Win" grows to " The Big", whose leading blank counts; 8 + 3 is
    // too long, so "Win" starts a line.
    if (TextLength(line) + TextLength(word) <= static_cast<size_t>(charsInLine)) {
      line += " " + word;
    } else {
      lines += Trim(line) + "\n";
      line = word;
    }
  }
  return lines + Trim(line) + "\n";
}

}  // namespace

std::string OnTwoLines(const std::string& title, int charsInLine) {
  if (charsInLine > 0 && Lower(title).starts_with("the")) return Wrap(title, charsInLine);
  std::string lines = title;
  if (size_t blank = lines.find(' '); blank != lines.npos) lines[blank] = '\n';
  return lines;
}

}  // namespace lobby
