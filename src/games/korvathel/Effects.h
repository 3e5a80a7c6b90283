#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Polyline.h"

namespace games::korvathel {
using namespace slots;

// What the lamps are lit for.
NAMED_ENUM(KorvathelLampFireType, Idle = 0, Bonus0 = 1, Bonus1 = 2, Bonus2 = 3, Bonus3 = 4, Bonus4 = 5,
           Anticipation = 6, FreeSpins = 7)

// The flame of a lamp. Each lamp has several, and each burns in one mood of the game.
class KorvathelLampFire : public Component {
 public:
  KorvathelLampFireType FireType() const { return fireType; }
  void Activate();
  void Deactivate();  // fades out

 private:
  KorvathelLampFireType fireType = field("fireType", KorvathelLampFireType::Idle);
  Ref<Particles> particles = field("particles");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  float fadeOutTime = field("fadeOutTime", 0.5f);
};

// A win line that leaves out the frames of the symbols that have won, so that it doesn't run over them.
class KorvathelWinFrameOverlay : public Polyline {
 public:
  void Paint(Painter& painter, Area area) override;
  // The pieces of the line that lie outside these areas.
  static std::vector<std::vector<Vec2>> Outside(const std::vector<Vec2>& line, const std::vector<Area>& holes);

 private:
  std::vector<Area> Frames() const;  // the areas of all visible frames, in the coordinates of this object
  float width = field("width", 4.0f), holePadding = field("holePadding", 4.0f);
};

}  // namespace games::korvathel
