#include "engine/draw/TextStyle.h"
namespace engine {
const TextStyle& TextStyle::Find(std::string_view name) {
  static TextStyle style;
  return style;
}
}  // namespace engine
