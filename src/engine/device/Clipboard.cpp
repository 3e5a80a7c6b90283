#include "engine/device/Clipboard.h"

#include <SDL.h>

namespace engine {
namespace {
std::string own;
}

std::string ReadClipboard() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return own;
  char* text = SDL_GetClipboardText();
  std::string result = text ? text : "";
  SDL_free(text);
  return result;
}

void WriteClipboard(const std::string& text) {
  own = text;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

}  // namespace engine
