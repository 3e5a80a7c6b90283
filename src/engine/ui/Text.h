#pragma once
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Format.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

// A text in its rectangle: centred, in the middle, wrapped and with tags unless data says otherwise. Data: "text" or
// "term" (translated, and anew with each language), "style" (of assets/text/styles.json), "size", "minSize" and
// "maxSize" (the largest that fits), "align" (left, center, right), "anchor" (top, middle, bottom), "wrap", "overflow"
// (show, cut, ellipsis), "bold", "italic", "rich", "letterSpacing", "lineSpacing", "sprites", "visible" (characters).
class Text : public Graphic, public ILayoutElement {
 public:
  Text();
  void OnEnable() override;
  void OnDisable() override;

  const std::string& GetText() const { return text; }
  void SetText(std::string_view value);         // no longer follows a term
  void SetTerm(std::string_view value);         // and follows it from now on
  void SetTermOrUsual(std::string_view value);  // with none it says again what it said before the first of them
  const std::string& GetTerm() const { return term; }
  void SetParameters(std::vector<FormatValue> values);  // "{0}" and so on in the translation of the term

  Color GetColor() const override;
  void SetColor(Color value) override;  // in place of the style's own
  const TextSettings& Settings() const { return settings; }
  void SetSettings(const TextSettings& value);
  void SetStyle(std::string_view name);
  void SetFontSize(float size);
  void SetBold(bool on);

  int Characters() const;  // those that can show, tags left out

  // What the text takes, at once: in one line a paragraph, or wrapped at a width.
  Vec2 PreferredSize(float width = 0) const;
  float PreferredWidth() const { return PreferredSize().x; }
  std::string LinkAt(Vec2 world) const;  // the id of the link under a touch; empty: there is none
  const TextLayout& SetLayout() const;   // as it stands now, for carets

  static Event<Text*>& Changed();  // some text now reads differently

  void Paint(Painter& painter, Area area) override;
  Color PaintColor() const override;
  SizeHint GetSizeHint(Axis axis) const override;
  bool InsistsOn(Axis axis, Axis groupAxis) const override { return axis == groupAxis; }

 protected:
  bool TakesTouchUnasked() const override;  // only where it stands for a control itself: a label must not cover one

 private:
  void Translate();
  void Show(std::string value);
  void Reshape();  // it may take another size now
  std::string text = field("text"), term = field("term"), usual;
  std::vector<FormatValue> parameters;
  TextSettings settings;
  int visible = field("visible", std::numeric_limits<int>::max());
  mutable TextLayout layout;
  mutable std::optional<Vec2> measured;  // without wrapping
};

}  // namespace engine
