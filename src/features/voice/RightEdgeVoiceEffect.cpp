#include "features/voice/RightEdgeVoiceEffect.h"

#include "core/ControllersManager.h"
#include "engine/base/Random.h"
#include "engine/scene/World.h"

namespace features::voice {
namespace {

const Component::Known<RightEdgeVoiceEffectView> known;

constexpr std::array<float, 8> pitches{180, 320, 540, 900, 1500, 2500, 4000, 6200};
constexpr float flashDuration = 0.16f;
constexpr int rows = 48, columns = 5;

void Approach(float& value, float wanted, float attack, float release, float seconds) {
  value = Lerp(value, wanted, Clamp01((value < wanted ? attack : release) * seconds));
}

// The same light and strength, so many degrees further round the circle of colours.
Color TurnHue(Color color, float degrees) {
  float angle = degrees * std::numbers::pi_v<float> / 180, c = std::cos(angle), s = std::sin(angle) / std::sqrt(3.0f);
  float third = (1 - c) / 3, keep = c + third, next = third - s, last = third + s;
  return {Clamp01(color.r * keep + color.g * next + color.b * last),
          Clamp01(color.r * last + color.g * keep + color.b * next),
          Clamp01(color.r * next + color.g * last + color.b * keep), color.a};
}

}  // namespace

VoiceStateVisualProfile VoiceStateVisualProfile::Lerp(const VoiceStateVisualProfile& from,
                                                      const VoiceStateVisualProfile& to, float t) {
  VoiceStateVisualProfile mixed = to;
  auto mix = [&](auto part) { mixed.*part = engine::Lerp(from.*part, to.*part, Clamp01(t)); };
  mix(&VoiceStateVisualProfile::innerColor);
  mix(&VoiceStateVisualProfile::outerColor);
  mix(&VoiceStateVisualProfile::thirdColor);
  for (auto part :
       {&VoiceStateVisualProfile::width, &VoiceStateVisualProfile::activity, &VoiceStateVisualProfile::waveActivity,
        &VoiceStateVisualProfile::voiceInfluence, &VoiceStateVisualProfile::sparkle, &VoiceStateVisualProfile::mist,
        &VoiceStateVisualProfile::shimmer, &VoiceStateVisualProfile::hueShift})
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
  untilFlash -= seconds;
  if (flashInterval.y > 0 && untilFlash <= 0) {
    if (untilFlash < -seconds) flash = flashDuration;  // not at its very start
    untilFlash = Random::Shared().Range(flashInterval.x, flashInterval.y);
  }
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

void RightEdgeVoiceEffectView::Paint(Painter& painter, Area area) {
  float light =
      now.activity * (0.9f + 0.1f * std::sin(static_cast<float>(Time().real) * 2)) + (flash > 0 ? to.flashBoost : 0);
  light = Clamp01(light + now.voiceInfluence * signal * 0.3f);
  if (now.mist > 0) PaintBand(painter, area, 2.1f, light * now.mist, true);
  PaintBand(painter, area, 1, light, false);
  if (now.sparkle > 0) PaintSparkles(painter, area, light * now.sparkle);
}

// Each stands for a moment somewhere in the band, and comes again elsewhere.
void RightEdgeVoiceEffectView::PaintSparkles(Painter& painter, Area area, float light) const {
  constexpr int count = 28;
  for (int i = 0; i < count; ++i) {
    float life = static_cast<float>(Time().real) * 0.7f + static_cast<float>(i) * 0.37f, turn = std::floor(life);
    auto chance = [&](float seed) {
      float value = std::sin(turn * 12.9898f + static_cast<float>(i) * 78.233f + seed) * 43758.5453f;
      return value - std::floor(value);
    };
    float out = chance(1) * chance(2), size = 2 + 4 * chance(3);
    Color color = engine::Lerp(Color{1, 1, 1, 1}, now.innerColor, 0.3f);
    color.a = light * std::sin((life - turn) * std::numbers::pi_v<float>);
    Vec2 at{area.Max().x - out * now.width * 1.4f * area.size.x - size, area.min.y + chance(4) * area.size.y};
    painter.FillRounded({at, {size, size}}, size / 2, color);
  }
}

// A mesh of light: brightest at the edge, gone where the band ends. Mist lies further out and drifts.
void RightEdgeVoiceEffectView::PaintBand(Painter& painter, Area area, float stretch, float light, bool isMist) const {
  std::vector<MeshPoint> points;
  std::vector<uint16_t> triangles;
  float clock = static_cast<float>(Time().real) * (isMist ? 0.4f : 1);
  Color outer = isMist && now.thirdColor.a > 0 ? now.thirdColor : now.outerColor;
  for (int row = 0; row <= rows; ++row) {
    float y = static_cast<float>(row) / rows, place = y * (bands.size() - 1);
    auto below = static_cast<size_t>(place);
    float voice = Lerp(bands[below], bands[std::min(below + 1, bands.size() - 1)], place - static_cast<float>(below)) *
                  now.voiceInfluence;
    float wave = std::sin(y * 9 + clock * 1.3f) * 0.12f + std::sin(y * 23 - clock * 2.1f) * (0.05f + now.waveActivity);
    float reach = now.width * stretch * (1 + wave + voice) * area.size.x,
          fade = std::sin(y * std::numbers::pi_v<float>);
    for (int column = 0; column < columns; ++column) {
      float x = static_cast<float>(column) / (columns - 1), power = (1 - x) * (1 - x);
      Color color = engine::Lerp(now.innerColor, outer, x);
      if (now.shimmer > 0 || now.hueShift > 0)
        color = TurnHue(color, now.shimmer * std::sin(y * 7 + x * 3 + clock) + now.hueShift * clock);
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
