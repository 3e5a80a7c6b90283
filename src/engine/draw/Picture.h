#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/draw/Bitmap.h"

namespace engine {

class Picture;
class Target;
using PicturePtr = std::shared_ptr<const Picture>;

// Something that can be drawn, known by its name: "shell/button" is assets/pictures/shell/button.svg, or a PNG or JPEG
// there. Its size is known at once; the pixels are read before the first drawing. Small pictures share atlas pages.
// A missing or broken picture is drawn as a plate with its name.
class Picture : public std::enable_shared_from_this<Picture> {
 public:
  static PicturePtr Find(std::string_view name);  // never null; the same picture for the same name
  static bool Exists(std::string_view name);
  static void LetGo(std::string_view folder);  // of those below it the pixels: they are read again when one is drawn
  static void SetPixelsPerUnit(float count);   // of the screen: on a coarse one large pictures need fewer of their own
  // PNG or JPEG, as downloaded; what was read of it already, if anything was.
  static PicturePtr FromBytes(std::string name, std::string bytes, std::optional<Bitmap> read = {});
  static PicturePtr FromBitmap(std::string name, Bitmap bitmap, float unitsPerPixel = 0.5f);

  const std::string& Name() const;
  Vec2 Size() const;      // canvas units
  Insets Border() const;  // what nine-slicing keeps unstretched; canvas units
  bool IsMissing() const;

  // A part of this picture as a picture of its own, in canvas units from the lower left corner.
  PicturePtr Part(Area part) const;
  // The frames of a sprite sheet, row by row from the top. A picture that is no sheet is its own only frame.
  int FrameCount() const;
  PicturePtr Frame(int index) const;

  float AlphaAt(Vec2 place) const;  // place from 0 to 1 from the lower left corner; for touches
  void Load() const;                // reads the pixels now instead of before the first drawing
  bool IsReady() const;             // drawing it won't wait for a file; if it would, reading begins beside the frames

  ~Picture();
  struct Data;  // the room's own
  explicit Picture(std::unique_ptr<Data> data);
  Data& Inside() const { return *data; }

 private:
  std::unique_ptr<Data> data;
};

}  // namespace engine
