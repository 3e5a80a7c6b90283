#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace slots {

class ReelBase;

// Makes the cells of a ReelGrid taller in portrait, with their reels, twins, frames and lines. Other objects that a
// game has on its reels or beside them keep their size and are moved, unless they have a `Portrait` component. Objects
// as high as cells grow, too. If the reels spin, this waits until they have stopped.
class PortraitReels : public Component {
 public:
  void OnLateFrame() override;
  float Times() const { return stretched; }  // by how much cells are taller than in landscape

  Event<float> Stretched;  // with the same factor

 private:
  bool MayStretch() const;
  void Stretch(float by);
  void StretchReel(ReelBase& reel, float by) const;
  void StretchLines(float by) const;
  void Carry(Object* object, float by);
  float HeightOf(Object* object, float by);
  float CellHeight() const;

  float times = field("times", 1.0f), onShort = field("short", 1.0f);
  float stretched = 1;
  float cellHeight = 0;  // in landscape
  struct Grown {
    Ref<Object> object;
    float landscape, portrait;
  };
  std::vector<Grown> grown;  // besides the reels
};

}  // namespace slots
