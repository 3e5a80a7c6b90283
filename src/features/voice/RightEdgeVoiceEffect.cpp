#include "features/voice/RightEdgeVoiceEffect.h"

#include "core/ControllersManager.h"
#include "engine/scene/World.h"

namespace features::voice {
namespace {

const Component::Known<RightEdgeVoiceEffectView> known("RightEdgeVoiceEffectView");

constexpr std::array<float, 8> pitches{180, 320, 540, 900, 1500, 2500, 4000, 6200};
constexpr float flashDuration = 0.16f;
constexpr int rows = 48, columns = 5;

void Approach(float& value, float wanted, float attack, float release, float seconds) {
  value = Lerp(value, wanted, Clamp01((value < wanted ? attack : release) * seconds));
}

}  // namespace

VoiceStateVisualProfile VoiceStateVisualProfile::Lerp(const VoiceStateVisualProfile& from,
                                                      const VoiceStateVisualProfile& to, float t) {
  VoiceStateVisualProfile mixed = to;
  auto mix = [&](auto part) { mixed.*part = engine::Lerp(from.*part, to.*part, Clamp01(t)); };
  mix(&VoiceStateVisualProfile::innerColor);
  mix(&VoiceStateVisualProfile::outerColor);
  for (auto part : {&VoiceStateVisualProfile::width, &VoiceStateVisualProfile::activity,
                    &VoiceStateVisualProfile::waveActivity, &VoiceStateVisualProfile::voiceInfluence})
    mix(part);
  return mixed;
}

void RightEdgeVoiceEffectView::SetState(VoiceState state) {
  from = now;
  to = profiles.at(static_cast<size_t>(state));
  transition = 0;
  if (state == VoiceState::Success || state == VoiceState::Failure) flash = flashDuration;
}

void RightEdgeVoiceEffectView::OnFrame() {
  float seconds = Time().realDelta;
  transition = Clamp01(transition + seconds / std::max(to.duration, 0.01f));
  now = VoiceStateVisualProfile::Lerp(from, to, transition);
  flash = std::max(0.0f, flash - seconds);
  Listen(seconds);
  Redraw();
}

void RightEdgeVoiceEffectView::Listen(float seconds) {
  auto* controller = GetController<VoiceController>();
  auto* microphone = controller && now.voiceInfluence > 0 ? controller->GetMicrophone() : nullptr;
  std::vector<float> heard = microphone ? microphone->Latest(256) : std::vector<float>();
  float loudness = Loudness(heard);
  Approach(signal,
           loudness < noiseThreshold ? 0 : std::pow(Clamp01(loudness * sensitivity * 0.05f), to.voiceSignalPower),
           attackSpeed, releaseSpeed, seconds);
  for (size_t i = 0; i < bands.size(); ++i)
    Approach(bands[i], Clamp01(GoertzelMagnitude(heard, pitches[i]) * bandSensitivity), attackSpeed, releaseSpeed,
             seconds);
}

// A mesh of light: brightest at the edge, gone where the band ends.
void RightEdgeVoiceEffectView::Paint(Painter& painter, Area area) {
  std::vector<MeshPoint> points;
  std::vector<uint16_t> triangles;
  float clock = static_cast<float>(Time().real),
        light = now.activity * (0.9f + 0.1f * std::sin(clock * 2)) + (flash > 0 ? to.flashBoost : 0);
  light = Clamp01(light + now.voiceInfluence * signal * 0.3f);
  for (int row = 0; row <= rows; ++row) {
    float y = static_cast<float>(row) / rows, place = y * (bands.size() - 1);
    auto below = static_cast<size_t>(place);
    float voice = Lerp(bands[below], bands[std::min(below + 1, bands.size() - 1)], place - static_cast<float>(below)) *
                  now.voiceInfluence;
    float wave = std::sin(y * 9 + clock * 1.3f) * 0.12f + std::sin(y * 23 - clock * 2.1f) * (0.05f + now.waveActivity);
    float reach = now.width * (1 + wave + voice) * area.size.x, fade = std::sin(y * std::numbers::pi_v<float>);
    for (int column = 0; column < columns; ++column) {
      float x = static_cast<float>(column) / (columns - 1), power = (1 - x) * (1 - x);
      Color color = engine::Lerp(now.innerColor, now.outerColor, x);
      color.a = power * light * (0.35f + 0.65f * fade);
      points.push_back({{area.Max().x - reach * x, area.min.y + area.size.y * y}, {x, y}, color});
    }
  }
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column + 1 < columns; ++column) {
      int at = row * columns + column, above = at + columns;
      for (int corner : {at, at + 1, above, above, at + 1, above + 1})
        triangles.push_back(static_cast<uint16_t>(corner));
    }
  painter.DrawMesh(nullptr, points, triangles);
}

}  // namespace features::voice
