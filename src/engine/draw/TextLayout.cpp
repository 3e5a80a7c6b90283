#include "engine/draw/TextLayout.h"

#include "engine/draw/Painter.h"

namespace engine {

struct TextLayout::Data {
  std::string text;
  TextSettings settings;
  Vec2 box, size;
};

TextLayout::TextLayout() : data(std::make_unique<Data>()) {}
TextLayout::TextLayout(std::string_view text, const TextSettings& settings, Vec2 box) : TextLayout() { Set(text, settings, box); }
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;
TextLayout::~TextLayout() = default;

void TextLayout::Set(std::string_view text, const TextSettings& settings, Vec2 box) {
  data->text = text, data->settings = settings, data->box = box;
  data->size = Measure(text, settings, box.x);
}
Vec2 TextLayout::Measure(std::string_view text, const TextSettings& settings, float width) {
  float size = settings.size > 0 ? settings.size : 16;
  return {static_cast<float>(text.size()) * size * 0.6f, size * 1.2f};
}
Vec2 TextLayout::Size() const { return data->size; }
float TextLayout::FontSize() const { return data->settings.size; }
int TextLayout::Characters() const { return static_cast<int>(data->text.size()); }
int TextLayout::Lines() const { return 1; }
bool TextLayout::IsCut() const { return false; }
std::string_view TextLayout::LinkAt(Vec2) const { return {}; }
Area TextLayout::CaretAt(int) const { return {}; }
int TextLayout::CharacterAt(Vec2) const { return 0; }

void Painter::Draw(const TextLayout&, Vec2, int) {}
PicturePtr Painter::Backdrop(float) { return {}; }

}  // namespace engine
