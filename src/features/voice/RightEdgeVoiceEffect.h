#pragma once
#include "engine/ui/Graphic.h"
#include "features/voice/VoiceController.h"

namespace features::voice {

// How the glow looks in one state. "voice": how much it swells, brightens and ripples while somebody speaks.
struct VoiceStateVisualProfile {
  Color innerColor = field("inner", Color{}), outerColor = field("outer", Color{});
  float width = field("width", 0.2f), activity = field("activity", 0.5f), waveActivity = field("wave", 0.0f),
        flashBoost = field("flash", 0.35f);
  float voiceInfluence = field("voice", 0.0f), voiceSignalPower = field("voicePower", 1.0f);
  float duration = field("duration", 0.5f);  // in which it comes

  static VoiceStateVisualProfile Lerp(const VoiceStateVisualProfile& from, const VoiceStateVisualProfile& to, float t);
};

// A glowing band along the right edge: its colour tells the state, it flashes when a command is done or refused, and each of
// its eight parts answers to a pitch of the voice. Data: "profiles" (one for each state).
class RightEdgeVoiceEffectView : public Graphic {
 public:
  void SetState(VoiceState state);
  void OnFrame() override;
  void Paint(Painter& painter, Area area) override;

 private:
  void Listen(float seconds);

  std::vector<VoiceStateVisualProfile> profiles = field("profiles");
  float sensitivity = field("sensitivity", 410.0f), bandSensitivity = field("bandSensitivity", 64.0f),
        noiseThreshold = field("noiseThreshold", 0.0011f);
  float attackSpeed = field("attackSpeed", 28.0f), releaseSpeed = field("releaseSpeed", 18.0f);

  VoiceStateVisualProfile from = Default<VoiceStateVisualProfile>(), now = Default<VoiceStateVisualProfile>(),
                          to = Default<VoiceStateVisualProfile>();
  float transition = 1, flash = 0, signal = 0;
  std::array<float, 8> bands{};
};

}  // namespace features::voice
