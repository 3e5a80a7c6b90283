#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "features/voice/VoiceController.h"

namespace features::voice {

// The layers behind the widget, each with an opacity of its own. Data: "layers" ("Background_0" and so on).
class VoiceBaseCircleBG : public Component {
 public:
  void SetLayerActive(std::string_view name, bool isActive);
  void SetLayerAlpha(std::string_view name, float alpha);

 private:
  Image* Find(std::string_view name) const;
  std::vector<Ref<Image>> layers = field("layers");
};

// A simpler glow along an edge: it follows how loud it is, and nothing else. "outer": colours; "rest": its light while
// nobody speaks; "sidePushOnVoice": how much further it reaches.
class RightEdgeEnergyEnhancedNewView : public Graphic {
 public:
  void SetVoiceSignal01(float value) { wanted = Clamp01(value); }
  void OnFrame() override;
  void Paint(Painter& painter, Area area) override;

 private:
  Color inner = field("inner", Color{}), outer = field("outer", Color{});
  float rest = field("rest", 0.4f), sensitivity = field("sensitivity", 120.0f),
        noiseThreshold = field("noiseThreshold", 0.002f), attackSpeed = field("attackSpeed", 14.0f),
        releaseSpeed = field("releaseSpeed", 6.0f), glowBoostOnVoice = field("glowBoostOnVoice", 0.35f),
        sidePushOnVoice = field("sidePushOnVoice", 0.18f);
  float wanted = 0, voice = 0;
};

}  // namespace features::voice
