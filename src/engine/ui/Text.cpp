/*
 * Keeps a text current, from fixed words or from a translated term, and measures and paints it.
 * SetTerm, SetParameters and a change of language go through Translate, which composes the words
 * and passes them to Show; SetText clears the term and goes to Show directly. Show raises the
 * shared Changed event only if the words differ. Reshape drops the cached size and asks for a new
 * drawing and layout.
 */
#include "engine/ui/Text.h"

#include "engine/base/Text.h"
#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"
#include "engine/ui/Pointer.h"

namespace engine {
namespace {
const Component::Known<Text> known;
}

Text::Text() {
  std::string style = field("style", "words"), sprites = field("sprites", "icons");
  settings.style = style;
  settings.sprites = sprites;
  settings.size = field("size", 0.0f);
  settings.minSize = field("minSize", 0.0f);
  settings.maxSize = field("maxSize", 0.0f);
  settings.bold = field("bold", false);
  settings.italic = field("italic", false);
  settings.align = field("align", TextAlign::Center);
  settings.anchor = field("anchor", TextAnchor::Middle);
  settings.wrap = field("wrap", true);
  settings.overflow = field("overflow", TextOverflow::Show);
  settings.letterSpacing = field("letterSpacing", 0.0f);
  settings.lineSpacing = field("lineSpacing", 1.0f);
  settings.rich = field("rich", true);
  std::optional<Color> own = maybe("color");
  // Stored opaque, because GetColor puts the alpha in from GetAlpha.
  if (own) settings.color = own->WithAlpha(1);
}

Event<Text*>& Text::Changed() {
  // Never deleted, so it is still there for objects that go as the program ends.
  static auto& changed = *new Event<Text*>;
  return changed;
}

void Text::OnEnable() {
  Localization::Instance().Changed.Subscribe(this, &Text::Translate);
  Translate();
}

void Text::OnDisable() { Localization::Instance().Changed.Unsubscribe(this, &Text::Translate); }

void Text::SetText(std::string_view value) {
  term.clear();
  Show(std::string(value));
}

void Text::SetTerm(std::string_view value) {
  term = value;
  // Translate returns at once without a term, so the old words have to be cleared here.
  if (term.empty()) Show("");
  Translate();
}

void Text::SetTermOrUsual(std::string_view value) {
  // Once filled it stays, so later calls don't replace the first term with a temporary one.
  if (usual.empty()) usual = term;
  SetTerm(value.empty() ? usual : value);
}

void Text::SetParameters(std::vector<FormatValue> values) {
  parameters = std::move(values);
  Translate();
}

// A text that begins with a number may go with it: "1 free spin", "2 free spins".
void Text::Translate() {
  if (term.empty()) return;
  // A first parameter that is a whole number, such as 2, chooses the wording by count. A term
  // without a translation is shown as it is.
  const auto count = parameters.empty() ? std::nullopt : ParseWhole(parameters.front().Text(""));
  std::string translated = count ? CountedWord(term, *count) : Term(term);
  if (translated.empty()) translated = term;
  Show(parameters.empty() ? translated : FormatList(translated, parameters));
}

void Text::Show(std::string value) {
  if (text == value) return;
  text = std::move(value);
  Reshape();
  Changed().Raise(this);
}

void Text::Reshape() {
  // Comes before the check for a host, so a stale size is dropped without one too.
  measured.reset();
  if (!Host()) return;
  Redraw();
  layout::Mark(Host());
}

Color Text::GetColor() const {
  Color letters = settings.color ? *settings.color : TextStyle::Find(settings.style).top;
  return letters.WithAlpha(GetAlpha());
}

void Text::SetColor(Color value) {
  SetAlpha(value.a);
  Change(settings.color, std::optional(value.WithAlpha(1)));
}

// White, since the layout gets the letters' color with its settings.
Color Text::PaintColor() const { return Color{1, 1, 1, GetAlpha()} * GetTint(); }

void Text::SetSettings(const TextSettings& value) {
  if (settings == value) return;
  settings = value;
  Reshape();
}

void Text::SetStyle(std::string_view name) {
  if (settings.style == name) return;
  settings.style = name;
  Reshape();
}

void Text::SetFontSize(float size) {
  if (settings.size == size) return;
  settings.size = size;
  Reshape();
}

void Text::SetBold(bool on) {
  if (settings.bold == on) return;
  settings.bold = on;
  Reshape();
}

const TextLayout& Text::SetLayout() const {
  layout.Set(text, settings, Host()->Size());
  return layout;
}

int Text::Characters() const { return SetLayout().Characters(); }

Vec2 Text::PreferredSize(float width) const {
  if (width > 0) return TextLayout::Measure(text, settings, width);
  // Only the unwrapped size is kept, until Reshape drops it; a wrapped one depends on the width
  // asked for.
  if (!measured) measured = TextLayout::Measure(text, settings);
  return *measured;
}

std::string Text::LinkAt(Vec2 world) const {
  return std::string(SetLayout().LinkAt(Host()->ToLocal(world) - Host()->LocalArea().min));
}

void Text::Paint(Painter& painter, Area area) {
  if (!text.empty()) painter.Draw(SetLayout(), area.min, visible);
}

SizeHint Text::GetSizeHint(Axis axis) const {
  if (axis == Axis::Horizontal) return {0, std::ceil(PreferredSize().x), -1};
  // The wrapped height follows from the width the host has now, so the width must be settled
  // first. Rounding up turns 40.2 into 41.
  return {0, std::ceil(PreferredSize(settings.wrap ? Host()->Size().x : 0).y), -1};
}

bool Text::TakesTouchUnasked() const { return Get<IPointerClick>() != nullptr; }

}  // namespace engine
