#include "engine/device/Clipboard.h"

#include <SDL.h>

#include <algorithm>

#include "engine/base/Text.h"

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

std::string PlainBlanks(std::string_view copied) {
  constexpr std::u32string_view
      blanks = U"\u00A0\u2002\u2003\u2007\u2009\u200A\u202F",
      unseen = U"\u00AD\u200B\u200E\u200F\u202A\u202B\u202C\u202D\u202E\u2060\u2066\u2067\u2068\u2069\uFEFF";
  std::u32string text = ToCodePoints(copied);
  std::erase_if(text, [&](char32_t c) { return unseen.find(c) != unseen.npos; });
  std::ranges::replace_if(text, [&](char32_t c) { return blanks.find(c) != blanks.npos; }, U' ');
  return FromCodePoints(text);
}

}  // namespace engine
