#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/draw/Gl.h"

namespace engine {

// Shared textures for small pictures and letters, so that a whole page is drawn in few calls. Space comes back when its
// last owner lets go.
class Atlas {
 public:
  static constexpr int side = 2048;  // of a page, in pixels
  // Of what a page takes in. In software finding memory for a whole page would take most of a frame: there it is as
  // high as the largest picture in it.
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
  // With its edge pixels repeated around it, so that neighbours never shine in.
  SpotPtr Add(const Bitmap& bitmap, bool isPremultiplied = false);
  SpotPtr Gather(const Spot& spot);  // from a page that holds little to a fuller one; nullptr if it stays where it is
  Vec2 White(GLuint texture) const;  // where a page is plain white, as a texture coordinate; (-1, -1) on no page
  GLuint AnyPage();
  int Pages() const { return static_cast<int>(pages.size()); }
  void Sweep();  // what was let go becomes free: not before the frame that still shows it is drawn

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
