#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace slots {

class ReelBase;

// Makes the cells of a ReelGrid taller while the screen stands upright, and all that belongs to them: reels, twins,
// frames, lines. What a game places on its reels or beside them keeps its size and comes along, unless an Portrait sees
// to it; what is as high as cells are grows, too. Reels that turn are left alone until they stand.
class PortraitReels : public Component {
 public:
  void OnLateFrame() override;
  float Times() const { return stretched; }  // as tall as lying

  Event<float> Stretched;  // by so many times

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
  float cellHeight = 0;  // before they grow
  struct Grown {
    Ref<Object> object;
    float landscape, portrait;
  };
  std::vector<Grown> grown;  // besides the reels
};

}  // namespace slots
