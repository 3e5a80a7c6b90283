#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/draw/Gl.h"

namespace engine {

// Shared textures ("pages") for small pictures and letters, so that a whole screen is drawn in few calls. A picture's
// place becomes free when nobody has its `SpotPtr` any more.
class Atlas {
 public:
  static constexpr int side = 2048;  // the width and height of a page, in pixels
  // The largest width or height of a picture on a page. When drawing in software, pages are only as high as this:
  // finding memory for a whole one would take most of a frame.
  const int largest = Device::Instance().blueFirst ? 512 : 1024;

  struct Spot {
    std::shared_ptr<Texture> texture;
    int x = 0, y = 0, width = 0, height = 0;
    int margin = 0;  // around it, also its own
    Spot() = default;
    Spot(const Spot&) = delete;
    ~Spot();
  };
  using SpotPtr = std::shared_ptr<const Spot>;

  static Atlas& Instance();
  // Something larger gets a texture of its own, without margin. Letters have none either, and pages of their own: they
  // stay so long that no page would ever become free.
  enum class For { Pictures, Letters };
  SpotPtr Take(int width, int height, For purpose = For::Pictures);
  // Adds a picture, and repeats its edge pixels around it, so that its neighbours on the page are never seen at its
  // edge.
  SpotPtr Add(const Bitmap& bitmap, bool isPremultiplied = false);
  SpotPtr Gather(const Spot& spot);  // from a page that holds little to a fuller one; nullptr if it stays where it is
  Vec2 White(GLuint texture) const;  // where a page is plain white, as a texture coordinate; (-1, -1) on no page
  GLuint AnyPage();
  int Pages() const { return static_cast<int>(pages.size()); }
  void Sweep();  // frees the places of pictures that are gone; call it after the last frame that shows them is drawn

 private:
  // A page is cut into rows, a row into stretches from left to right.
  struct Row {
    int y, height;
    std::map<int, int> open;  // free stretches: where, how wide
    bool IsEmpty() const { return open.size() == 1 && open.begin()->second == side; }
  };
  struct Page {
    std::shared_ptr<Texture> texture;
    std::vector<Row> rows;
    For purpose;
    int taken = 0;  // pixels
  };
  bool TakeFrom(Page& page, Spot& spot);
  struct Free {
    std::shared_ptr<Texture> texture;
    int x, y, width;  // with the margin
  };
  void GiveBack(const Free& free);
  std::vector<Free> released;
  Page& AddPage(For purpose = For::Pictures);
  std::vector<Page> pages;
};

}  // namespace engine
