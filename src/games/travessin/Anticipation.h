#pragma once
#include <vector>

#include "core/IActivatable.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "games/travessin/FeatureFx.h"
#include "slots/view/SlotBlinkingBackground.h"

namespace games::travessin {

// Swells and falls once with each turn of the sound that plays meanwhile; what glows follows it.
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

// A rounded rectangle walked with the clock from the left end of its upper edge; 0 to 1 is once around.
struct PathPlace {
  Vec2 at, way;  // and the direction there
};
PathPlace PointOnFrame(Area area, float radius, float part);

class TravessinAnticipationFx;

// The light of one reel that is waited for; the others lie in the shade.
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

// Two comets run around each reel that is waited for, and sparks rise in it: all in one mesh.
class TravessinAnticipationFx : public Component {
 public:
  void OnStart() override;
  void OnLateFrame() override;
  float Intensity() const { return cycle.GetIntensity(Time().game); }

 private:
  struct Lap {
    float part = 0, debt = 0;  // sparks that are due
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

// The sky over the fair joins in.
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
