#pragma once
#include <array>
#include <vector>

#include "engine/ui/Graphic.h"
#include "features/voice/VoiceController.h"

namespace features::voice {

// How the glow looks in one state. "voice": how much it swells, brightens and ripples while somebody speaks.
struct VoiceStateVisualProfile {
  Color innerColor = field("inner", Color{}), outerColor = field("outer", Color{});
  float width = field("width", 0.2f), activity = field("activity", 0.5f), waveActivity = field("wave", 0.0f),
        flashBoost = field("flash", 0.35f);
  float voiceInfluence = field("voice", 0.0f), voiceSignalPower = field("voicePower", 1.0f);
  float duration = field("duration", 0.5f);                            // in which it comes
  Color thirdColor = field("third", Color{1, 1, 1, 0});                // far out, in the mist; clear: there is none
  float sparkle = field("sparkle", 0.0f), mist = field("mist", 0.0f);  // how bright
  float shimmer = field("shimmer", 0.0f), hueShift = field("hueShift", 0.0f);  // degrees along the band; a second

  static VoiceStateVisualProfile Lerp(const VoiceStateVisualProfile& from, const VoiceStateVisualProfile& to, float t);
};

// A glowing band along the right edge: its colour tells the state, it flashes when a command is done or refused, and
// each of its eight parts answers to a pitch of the voice. Data: "profiles" (one for each state), "flashInterval"
// ([least, most] seconds between flashes by chance; nothing: none). How it blends with what lies below is its "effect".
class RightEdgeVoiceEffectView : public Graphic {
 public:
  void SetState(VoiceState state);
  void OnFrame() override;
  void Paint(Painter& painter, Area area) override;

 private:
  void Listen(float seconds);
  void PaintBand(Painter& painter, Area area, float stretch, float light, bool isMist) const;
  void PaintSparkles(Painter& painter, Area area, float light) const;

  std::vector<VoiceStateVisualProfile> profiles = field("profiles");
  float sensitivity = field("sensitivity", 410.0f), bandSensitivity = field("bandSensitivity", 64.0f),
        noiseThreshold = field("noiseThreshold", 0.0011f);
  float attackSpeed = field("attackSpeed", 28.0f), releaseSpeed = field("releaseSpeed", 18.0f);

  VoiceStateVisualProfile from = Default<VoiceStateVisualProfile>(), now = Default<VoiceStateVisualProfile>(),
                          to = Default<VoiceStateVisualProfile>();
  Vec2 flashInterval = field("flashInterval");
  float transition = 1, flash = 0, signal = 0, untilFlash = 0;
  std::array<float, 8> bands{};
};

}  // namespace features::voice
