#include "features/voice/VoiceGlows.h"

#include "core/ControllersManager.h"
#include "engine/scene/World.h"

namespace features::voice {
namespace {
const Component::Known<VoiceBaseCircleBG> layers;
const Component::Known<RightEdgeEnergyEnhancedNewView> glow;
}  // namespace

Image* VoiceBaseCircleBG::Find(std::string_view name) const {
  auto found = std::ranges::find_if(layers, [=](const auto& layer) { return layer->Host()->Name() == name; });
  return found == layers.end() ? nullptr : found->Get();
}

void VoiceBaseCircleBG::SetLayerActive(std::string_view name, bool isActive) {
  if (Image* layer = Find(name)) layer->Host()->SetActive(isActive);
}

void VoiceBaseCircleBG::SetLayerAlpha(std::string_view name, float alpha) {
  if (Image* layer = Find(name)) layer->SetAlpha(Clamp01(alpha));
}

void RightEdgeEnergyEnhancedNewView::OnFrame() {
  auto* controller = GetController<VoiceController>();
  if (auto* microphone = controller ? controller->GetMicrophone() : nullptr) {
    float loudness = Loudness(microphone->Latest(256));
    SetVoiceSignal01(loudness < noiseThreshold ? 0 : loudness * sensitivity);
  }
  float before = voice;
  voice = Lerp(voice, wanted, Clamp01((voice < wanted ? attackSpeed : releaseSpeed) * Time().realDelta));
  if (std::abs(voice - before) > 0.001f) Redraw();
}

void RightEdgeEnergyEnhancedNewView::Paint(Painter& painter, Area area) {
  float light = Clamp01(rest + voice * glowBoostOnVoice), reach = area.size.x * (1 - sidePushOnVoice * (1 - voice));
  Color edge = inner, end = outer;
  edge.a = light;
  end.a = 0;
  painter.Fill({{area.Max().x - reach, area.min.y}, {reach, area.size.y}}, Corners::Across(end, edge));
}

}  // namespace features::voice
