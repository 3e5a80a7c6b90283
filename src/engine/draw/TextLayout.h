#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "engine/base/Enum.h"
#include "engine/draw/TextStyle.h"

namespace engine {

enum class TextAlign { Left, Center, Right };
enum class TextAnchor { Top, Middle, Bottom };
enum class TextOverflow { Show, Cut, Ellipsis };

constexpr EnumName<TextAlign> textAlignNames[] = {
    {TextAlign::Left, "left"}, {TextAlign::Center, "center"}, {TextAlign::Right, "right"}};
constexpr std::span<const EnumName<TextAlign>> NamesOf(TextAlign) { return textAlignNames; }
constexpr EnumName<TextAnchor> textAnchorNames[] = {
    {TextAnchor::Top, "top"}, {TextAnchor::Middle, "middle"}, {TextAnchor::Bottom, "bottom"}};
constexpr std::span<const EnumName<TextAnchor>> NamesOf(TextAnchor) { return textAnchorNames; }
constexpr EnumName<TextOverflow> textOverflowNames[] = {
    {TextOverflow::Show, "show"}, {TextOverflow::Cut, "cut"}, {TextOverflow::Ellipsis, "ellipsis"}};
constexpr std::span<const EnumName<TextOverflow>> NamesOf(TextOverflow) { return textOverflowNames; }

struct TextSettings {
  std::string style = "words";
  float size = 0;                  // 0: the style's own
  float minSize = 0, maxSize = 0;  // with a maxSize: the largest size between them that fits the box
  std::optional<Color> color;      // in place of the style's colours
  bool bold = false, italic = false;
  TextAlign align = TextAlign::Left;
  TextAnchor anchor = TextAnchor::Top;
  bool wrap = true;
  TextOverflow overflow = TextOverflow::Show;
  float letterSpacing = 0;        // in parts of the size, added to the style's
  float lineSpacing = 1;          // factor on the style's
  bool rich = true;               // false: tags are shown as they stand
  std::string sprites = "icons";  // where pictures named in the text stand
  friend bool operator==(const TextSettings&, const TextSettings&) = default;
};

// A text set into a box. Setting the same again costs nothing, and an unchanged layout is drawn without any new work.
// Places are canvas units from the box's lower left corner. Measuring needs no screen.
//
// Tags: <b> <i> <u> <s> <color=#RRGGBB> <color=red> <alpha=#80> <size=24> <size=80%> <mspace=0.8em> <voffset=0.1em>
// <link=id>, each closed by </...>; and alone <br> <space=0.1em> <sprite name=X>. Any other tag is shown as it stands.
class TextLayout {
 public:
  TextLayout();
  TextLayout(std::string_view text, const TextSettings& settings, Vec2 box);
  TextLayout(TextLayout&&) noexcept;
  TextLayout& operator=(TextLayout&&) noexcept;
  ~TextLayout();

  void Set(std::string_view text, const TextSettings& settings, Vec2 box);  // no width: one line a paragraph

  // What the text would take: in one line a paragraph, or wrapped at a width.
  static Vec2 Measure(std::string_view text, const TextSettings& settings, float width = 0);

  Vec2 Size() const;       // what the set text takes up
  float FontSize() const;  // after fitting
  int Characters() const;  // those that can show, tags left out
  int Lines() const;
  bool IsCut() const;  // something didn't fit

  std::string_view LinkAt(Vec2 place) const;  // the id; empty: there is none
  Area CaretAt(int character) const;          // the caret stands before this character
  int CharacterAt(Vec2 place) const;          // the caret's character nearest to a touch

  struct Data;  // the room's own
  Data& Inside() const { return *data; }

 private:
  std::unique_ptr<Data> data;
};

}  // namespace engine
