#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/Picture.h"

namespace engine {

// A text with its tags taken out: its characters, and what each wears.
struct RichText {
  struct Mark {
    bool bold = false, italic = false, underline = false, strike = false;
    std::optional<Color> color;
    float alpha = 1;
    float size = 0;   // canvas units; 0: the text's own
    float scale = 1;  // on the size
    float mono = 0;   // in parts of the size: every character as wide
    float rise = 0;   // in parts of the size
    int link = -1;
  };
  struct Character {
    char32_t code;
    int mark;
    float space = -1;    // a gap of this many parts of the size in place of a character
    PicturePtr picture;  // or a picture
  };
  std::vector<Character> characters;
  std::vector<Mark> marks;
  std::vector<std::string> links;

  // `pictures` is where pictures named by a tag stand.
  static RichText Read(std::string_view text, bool tags, std::string_view pictures);
};

}  // namespace engine
