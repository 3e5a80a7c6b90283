/*
 * Turns a text with tags into a list of characters and a list of marks that they refer to by
 * index. Read cuts the text at angle brackets and gives the pieces to a Reader, whose Plain adds
 * characters and whose Tag changes the current mark. Tags still open are remembered, so that a
 * closing one can work the mark out again. What isn't understood as a tag stays in the text.
 */
#include "engine/draw/RichText.h"

#include <charconv>
#include <utility>

#include "engine/base/Text.h"

namespace engine {
namespace {

constexpr std::pair<std::string_view, std::string_view> colorNames[] = {
    {"black", "#000000"}, {"white", "#FFFFFF"},  {"red", "#FF0000"},    {"green", "#008000"},
    {"blue", "#0000FF"},  {"yellow", "#FFFF00"}, {"orange", "#FFA500"}, {"purple", "#800080"},
    {"cyan", "#00FFFF"},  {"pink", "#FFC0CB"},   {"grey", "#808080"},   {"lightblue", "#ADD8E6"}};

std::optional<Color> ReadColor(std::string_view text) {
  for (const auto& [name, value] : colorNames)
    if (text == name) return Color::Parse(value);
  if (!text.starts_with('#')) return {};
  // The fallback's red of -1 shows that parsing failed.
  Color color = Color::Parse(text, {-1, 0, 0, 0});
  return color.r < 0 ? std::nullopt : std::optional(color);
}

class Reader {
 public:
  // Mark 0, without any style, must exist before the first character refers to it.
  Reader(std::string_view pictures, RichText& out) : pictures(pictures), out(out) { out.marks.emplace_back(); }

  void Plain(std::string_view text) {
    for (char32_t code : ToCodePoints(text))
      if (code != '\r') Add({code, mark});
  }

  // False when it is no tag of ours: then it is text.
  bool Tag(std::string_view tag) {
    if (tag.starts_with('/')) return Close(tag.substr(1));
    size_t equals = tag.find('=');
    // Without an equals sign the name is the whole tag and the value is empty.
    std::string_view name = tag.substr(0, equals), value = equals == tag.npos ? "" : tag.substr(equals + 1);
    if (value.size() >= 2 && (value.front() == '"' || value.front() == '\'') && value.back() == value.front())
      value = value.substr(1, value.size() - 2);
    if (tag == "br") return Add({'\n', mark});
    // The tag is split at the equals sign, so "sprite name" with its blank is a name here. U+FFFC,
    // the object replacement character, holds the picture's place among the letters.
    if (name == "sprite" || name == "sprite name") return !value.empty() && Add({U'\uFFFC', mark, -1, Named(value)});
    if (name == "space") {
      auto width = Measure(value);
      return width && Add({' ', mark, *width});
    }
    // The change is tried on a copy, so a tag that fails halfway leaves the current mark as it
    // was.
    RichText::Mark next = out.marks[mark];
    if (!Change(next, name, value)) return false;
    open.emplace_back(name, value);
    SetMark(next);
    return true;
  }

 private:
  bool Add(RichText::Character character) {
    out.characters.push_back(std::move(character));
    return true;
  }

  PicturePtr Named(std::string_view value) {
    if (value.find('/') != value.npos) return Picture::Find(value);
    return Picture::Find(std::string(pictures) + "/" + std::string(value));
  }

  // A number with or without "em"; lengths given in pixels would need the size, and nothing writes them.
  static std::optional<float> Measure(std::string_view value) {
    float number = 0;
    // Parsing stops at the first character that doesn't belong to the number, so "1.5em" gives 1.5
    // and "120%" gives 120. It also accepts "inf" and "nan", which the next line turns away.
    auto [end, fault] = std::from_chars(value.data(), value.data() + value.size(), number);
    if (fault != std::errc() || !std::isfinite(number)) return {};
    return number;
  }

  bool Change(RichText::Mark& next, std::string_view name, std::string_view value) {
    if (name == "link") {  // also one without an id
      // The same id keeps one index. That matters as Close applies open links again, which must
      // not add them twice.
      auto known = std::find(out.links.begin(), out.links.end(), value);
      next.link = static_cast<int>(known - out.links.begin());
      if (known == out.links.end()) out.links.emplace_back(value);
      return true;
    }
    if (value.empty()) {
      if (name == "b") return next.bold = true;
      if (name == "i") return next.italic = true;
      if (name == "u") return next.underline = true;
      if (name == "s") return next.strike = true;
      return false;
    }
    if (name == "color") {
      next.color = ReadColor(value);
      return next.color.has_value();
    }
    if (name == "alpha") {
      int level = 0;
      if (value.starts_with('#')) value.remove_prefix(1);
      // The level is hexadecimal: "80" is 128, which gives about 0.5.
      auto [end, fault] = std::from_chars(value.data(), value.data() + value.size(), level, 16);
      next.alpha = static_cast<float>(std::clamp(level, 0, 255)) / 255;
      return fault == std::errc();
    }
    // from_chars accepts no plus sign.
    auto number = Measure(value.starts_with('+') ? value.substr(1) : value);
    if (!number) return false;
    if (name == "mspace") {
      next.mono = *number;
      return true;
    }
    if (name == "voffset") {
      next.rise = *number;
      return true;
    }
    if (name != "size") return false;
    // A percentage leaves the size in force and replaces the scale, so nested percentages don't
    // multiply. A plain number sets the size and puts the scale back to 1.
    if (value.ends_with('%')) next.scale = std::clamp(*number / 100, 0.01f, 20.0f);
    else {
      next.size = std::clamp(*number, 1.0f, 500.0f);
      next.scale = 1;
    }
    return true;
  }

  // Tags may cross: what was opened later and is still open goes on.
  bool Close(std::string_view name) {
    static constexpr std::array known{"b", "i", "u", "s", "color", "alpha", "size", "mspace", "voffset", "link"};
    if (std::find(known.begin(), known.end(), name) == known.end()) return false;
    auto last = std::find_if(open.rbegin(), open.rend(), [&](const auto& tag) { return tag.first == name; });
    // A closing tag with nothing to close is swallowed, not shown.
    if (last == open.rend()) return true;
    // A reverse iterator's base lies one element behind it, hence the step before converting.
    open.erase(std::next(last).base());
    // The mark is built anew from the tags still open, in their order: in "<b><i>x</b>y</i>" the y
    // is only italic.
    RichText::Mark next;
    for (const auto& [opened, value] : open) Change(next, opened, value);
    SetMark(next);
    return true;
  }

  void SetMark(RichText::Mark next) {
    // Earlier marks stay, since characters already added refer to them by index.
    out.marks.push_back(next);
    mark = static_cast<int>(out.marks.size()) - 1;
  }

  std::string_view pictures;
  RichText& out;
  int mark = 0;
  std::vector<std::pair<std::string_view, std::string_view>> open;  // tags and their values
};

}  // namespace

RichText RichText::Read(std::string_view text, bool tags, std::string_view pictures) {
  RichText result;
  Reader reader(pictures, result);
  while (!text.empty()) {
    size_t start = tags ? text.find('<') : text.npos, end = start == text.npos ? text.npos : text.find('>', start);
    if (end == text.npos) {
      reader.Plain(text);
      break;
    }
    reader.Plain(text.substr(0, start));
    if (reader.Tag(text.substr(start + 1, end - start - 1))) {
      text.remove_prefix(end + 1);
    } else {
      // Only the bracket becomes text and the search goes on right behind it. In "a < b <i>c</i>"
      // the first try reads " b <i" as a tag and fails, and then the real one is still found.
      reader.Plain(text.substr(start, 1));
      text.remove_prefix(start + 1);
    }
  }
  return result;
}

}  // namespace engine
