#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace slots {

class ReelBase;

// Makes the cells of a ReelGrid taller in portrait, and narrower if the game says so, with their reels, twins, frames
// and lines. Other objects that a game has on its reels or beside them keep their size and are moved, unless they have
// a `Portrait` component. Objects as high as cells grow, too. If the reels spin, this waits until they have stopped.
class PortraitReels : public Component {
 public:
  void OnLateFrame() override;
  float Times() const { return stretched.y; }  // by how much cells are taller than in landscape

  Event<float> Stretched;  // with the same factor

 private:
  bool MayStretch() const;
  void Stretch(Vec2 by);
  void StretchReel(ReelBase& reel, Vec2 by) const;
  void StretchLines(Vec2 by) const;
  void Carry(Object* object, float by);
  float HeightOf(Object* object, float by);
  float CellHeight() const;

  float times = field("times", 1.0f), onShort = field("short", 1.0f), wide = field("wide", 1.0f);
  Vec2 stretched{1, 1};
  float cellHeight = 0;  // in landscape
  struct Grown {
    Ref<Object> object;
    float landscape, portrait;
  };
  std::vector<Grown> grown;  // besides the reels
};

}  // namespace slots
