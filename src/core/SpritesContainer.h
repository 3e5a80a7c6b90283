#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"
#include "engine/draw/Picture.h"

namespace core {

// An animation of pictures. A name may stand for a whole sheet: its frames follow one another.
struct SpritesContainer {
  std::vector<std::string> sprites = field("sprites");
  int countOfFrame = field("countOfFrame", 20);  // a second

  std::vector<PicturePtr> Frames() const {
    std::vector<PicturePtr> frames;
    for (const std::string& name : sprites) {
      PicturePtr sheet = Picture::Find(name);
      for (int i = 0; i < sheet->FrameCount(); ++i) frames.push_back(sheet->Frame(i));
    }
    return frames;
  }
};

}  // namespace core
