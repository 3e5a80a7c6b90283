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

// A flame that burns for one mood of the game.
class KorvathelLampFire : public Component {
 public:
  KorvathelLampFireType FireType() const { return fireType; }
  void Activate();
  void Deactivate();  // it fades, and goes out

 private:
  KorvathelLampFireType fireType = field("fireType", KorvathelLampFireType::Idle);
  Ref<Particles> particles = field("particles");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  float fadeOutTime = field("fadeOutTime", 0.5f);
};

// A win line that ends at the frame of each symbol which has won, and goes on behind it.
class KorvathelWinFrameOverlay : public Polyline {
 public:
  void Paint(Painter& painter, Area area) override;
  // What is left of the line outside these areas, piece by piece.
  static std::vector<std::vector<Vec2>> Outside(const std::vector<Vec2>& line, const std::vector<Area>& holes);

 private:
  std::vector<Area> Frames() const;  // that show, in its own space
  float width = field("width", 4.0f), holePadding = field("holePadding", 4.0f);
};

}  // namespace games::korvathel
