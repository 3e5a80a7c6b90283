#pragma once
#include <vector>

#include "core/IActivatable.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "games/travessin/FeatureFx.h"
#include "slots/view/SlotBlinkingBackground.h"

namespace games::travessin {

// Says how brightly the awaited reels glow: the light rises and falls once each time their looping sound begins anew.
class TravessinAnticipationCycle {
 public:
  void Start(double time, float length) {
    startTime = time;
    duration = length;
    stoppedIntensity = 1;
    isRunning = length > 0;
  }
  void Stop(double time);
  bool IsRunning() const { return isRunning; }
  float GetIntensity(double time) const;

 private:
  double startTime = 0;
  float duration = 0, stoppedIntensity = 1;
  bool isRunning = false;
};

// A place on the edge of a rounded rectangle. `part` goes from 0 to 1 clockwise around it, from the left end of the
// upper edge.
struct PathPlace {
  Vec2 at, way;  // the place, and the direction of the edge there
};
PathPlace PointOnFrame(Area area, float radius, float part);

class TravessinAnticipationFx;

// The light on one reel while the player waits for it, or the shade on it while he waits for another.
class TravessinReelAnticipation : public Component, public core::IActivatable {
 public:
  void OnCreate() override;
  bool IsActive() const override { return isActive; }
  void Activate(const Param&) override { Show(true); }
  void Deactivate() override { Show(false); }
  void SetDimmed(bool on);
  float Fade() const { return fade; }
  void Glow(float intensity) { canvasGroup->SetAlpha(fade * (0.55f + 0.45f * intensity)); }

 private:
  void Show(bool on);
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<Image> shade;
  float fade = 0;
  bool isActive = false, isDimmed = false;
};

// Draws two comets that run around each awaited reel, and sparks that rise in it, all in one mesh.
class TravessinAnticipationFx : public Component {
 public:
  void OnStart() override;
  void OnLateFrame() override;
  float Intensity() const { return cycle.GetIntensity(Time().game); }

 private:
  struct Lap {
    float part = 0;  // where the comets are
    float debt = 0;  // how many sparks have still to be made
    bool wasActive = false;
  };
  struct Spark {
    size_t reel;
    Vec2 from;
    float age, life, speed, sway, phase, size;
  };
  void DrawComets(size_t reel, Area area, float alpha);
  void AddTrail(Area area, float head, Color tint);
  void Rise(size_t reel, Area area);
  void DrawSparks();

  std::vector<Ref<TravessinReelAnticipation>> reels;
  std::vector<Lap> laps;
  std::vector<Spark> sparks;
  Ref<TravessinFxMesh> mesh;
  TravessinAnticipationCycle cycle;
};

// Lets the sky over the fair glow together with the awaited reels.
class TravessinBlinkingBackground : public slots::SlotBlinkingBackground {
 public:
  void OnLateFrame() override;
  bool IsActive() const override { return isActive; }
  void Activate(const Param&) override { Show(true); }
  void Deactivate() override { Show(false); }

 private:
  void Show(bool on);
  Ref<Image> glow = field("glow");
  Ref<TravessinAnticipationFx> pulse = field("pulse");
  float fade = 0;
  bool isActive = false;
};

}  // namespace games::travessin
