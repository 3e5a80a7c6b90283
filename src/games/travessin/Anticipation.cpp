#include "games/travessin/Anticipation.h"

#include <tuple>

#include "core/ControllersManager.h"
#include "engine/ui/UIExtensions.h"
#include "services/audio/AudioManager.h"

namespace games::travessin {
namespace {

const Component::Known<TravessinReelAnticipation> reel;
const Component::Known<TravessinAnticipationFx> fx;
const Component::Known<TravessinBlinkingBackground> background;

constexpr float pi = std::numbers::pi_v<float>, inset = 3, corner = 14, trailLength = 0.13f;
constexpr size_t mostSparks = 16;
constexpr Color comet{1, 0.93f, 0.72f, 1}, halo{1, 0.74f, 0.3f, 0.35f}, sparkColor{1, 0.85f, 0.55f, 1};

float Any(float from, float to) { return Random::Shared().Range(from, to); }

}  // namespace

// ---- the pulse

float TravessinAnticipationCycle::GetIntensity(double time) const {
  static const Curve swell = Curve::Through({{0, 0.3f}, {0.14f, 0.55f}, {0.8f, 1}, {0.86f, 0.4f}, {1, 0.3f}});
  return isRunning ? Clamp01(swell(static_cast<float>(std::fmod(std::max(0.0, time - startTime), duration) / duration)))
                   : stoppedIntensity;
}

void TravessinAnticipationCycle::Stop(double time) {
  stoppedIntensity = GetIntensity(time);
  isRunning = false;
}

PathPlace PointOnFrame(Area area, float radius, float part) {
  float c = std::clamp(radius, 0.0f, std::min(area.size.x, area.size.y) / 2), arc = c * pi / 2;
  float left = (part - std::floor(part)) * (2 * (area.size.x + area.size.y - 4 * c) + 4 * arc);
  Vec2 min = area.min, max = area.Max();
  const struct {
    Vec2 from, way, middle;  // an edge, and the corner after it
    float length, angle;
  } sides[] = {{{min.x + c, max.y}, {1, 0}, {max.x - c, max.y - c}, area.size.x - 2 * c, pi / 2},
               {{max.x, max.y - c}, {0, -1}, {max.x - c, min.y + c}, area.size.y - 2 * c, 0},
               {{max.x - c, min.y}, {-1, 0}, {min.x + c, min.y + c}, area.size.x - 2 * c, -pi / 2},
               {{min.x, min.y + c}, {0, 1}, {min.x + c, max.y - c}, area.size.y - 2 * c, pi}};
  for (const auto& side : sides) {
    if (left < side.length) return {side.from + side.way * left, side.way};
    left -= side.length;
    if (left < arc) {
      float angle = side.angle - left / c;
      return {side.middle + Vec2{std::cos(angle), std::sin(angle)} * c, {std::sin(angle), -std::cos(angle)}};
    }
    left -= arc;
  }
  return {sides[0].from, sides[0].way};
}

// ---- a reel

void TravessinReelAnticipation::OnCreate() {
  Object* cover = Object::New("Shade", Host());
  cover->SetAnchors({0, 0}, {1, 1});
  cover->SetOffsets({}, {});
  shade = cover->Add<Image>();
  shade->SetColor({0, 0, 0, 0});
  shade->SetRadius(14);
  shade->SetRaycast(false);
}

void TravessinReelAnticipation::Show(bool on) {
  if (std::exchange(isActive, on) == on) return;
  KillTweens(this);
  TweenValue(this, fade, on ? 1 : 0, on ? 0.12f : 0.3f, [this](float to) { fade = to; });
}

void TravessinReelAnticipation::SetDimmed(bool on) {
  if (std::exchange(isDimmed, on) == on) return;
  FadeAnew(shade, on ? 0.5f : 0, 0.25f).SetEase(Ease::InOutSine);
}

// ---- over all of them

void TravessinAnticipationFx::OnStart() {
  for (auto* one : Ref(Host()->Parent())->GetAllBelow<TravessinReelAnticipation>()) reels.emplace_back(one);
  laps.resize(reels.size());
  mesh = Host()->Add<TravessinFxMesh>();
  mesh->SetSprite("effects/glow");
}

void TravessinAnticipationFx::OnLateFrame() {
  bool isAny = std::ranges::any_of(reels, [](const auto& one) { return one->IsActive(); });
  bool isSeen = std::ranges::any_of(reels, [](const auto& one) { return one->Fade() > 0; });
  if (isAny && !cycle.IsRunning()) {
    auto* audio = core::GetController<services::AudioManager>();
    cycle.Start(Time().game,
                audio ? audio->GetAudioTrackLength("TRA_Anticipation", core::AudioContainerType::Travessin) : 0);
  } else if (!isAny && cycle.IsRunning()) {
    cycle.Stop(Time().game);
  }
  float intensity = Intensity();
  mesh->Clear();
  for (size_t i = 0; i < reels.size(); ++i) {
    reels[i]->SetDimmed(isAny && !reels[i]->IsActive());
    reels[i]->Glow(intensity);
    if (reels[i]->Fade() <= 0) continue;
    if (reels[i]->IsActive() && !std::exchange(laps[i].wasActive, reels[i]->IsActive())) laps[i] = {0, 0, true};
    laps[i].wasActive = reels[i]->IsActive();
    const Area whole = AreaIn(*Host(), *reels[i]->Host());
    const Area area{whole.min + Vec2{inset, inset}, whole.size - Vec2{2 * inset, 2 * inset}};
    laps[i].part += Time().delta / Lerp(1.15f, 0.8f, intensity);
    DrawComets(i, area, (0.55f + 0.45f * intensity) * reels[i]->Fade());
    if (!reels[i]->IsActive()) continue;
    for (laps[i].debt += Lerp(4, 10, intensity) * Time().delta; laps[i].debt >= 1; --laps[i].debt) Rise(i, area);
  }
  if (isSeen) DrawSparks();
  else sparks.clear();
  mesh->Commit();
}

void TravessinAnticipationFx::DrawComets(size_t reel, Area area, float alpha) {
  for (float offset : {0.0f, 0.5f}) {
    float head = offset + laps[reel].part;
    Vec2 at = PointOnFrame(area, corner, head).at;
    mesh->AddQuad(at, 100, 0, halo.WithAlpha(halo.a * alpha));
    AddTrail(area, head, comet.WithAlpha(alpha));
    mesh->AddQuad(at, 34, 0, comet.WithAlpha(alpha));
  }
}

// Draws the trail of a comet: a ribbon along the edge, which gets thinner and paler behind the head.
void TravessinAnticipationFx::AddTrail(Area area, float head, Color tint) {
  constexpr int pieces = 24;
  auto edge = [&](int i) {
    float part = static_cast<float>(i) / pieces;
    PathPlace place = PointOnFrame(area, corner, head - part * trailLength);
    Vec2 side = Vec2{place.way.y, -place.way.x} * (17 * Lerp(1, 0.35f, part));
    return std::tuple(place.at + side, place.at - side, tint.WithAlpha(tint.a * std::pow(1 - part, 1.4f)));
  };
  for (int i = 0; i < pieces; ++i) {
    auto [a, b, near] = edge(i);
    auto [c, d, far] = edge(i + 1);
    mesh->AddQuad({a, b, d, c}, {Vec2{0.5f, 0}, Vec2{0.5f, 1}, Vec2{0.5f, 1}, Vec2{0.5f, 0}}, {near, near, far, far});
  }
}

void TravessinAnticipationFx::Rise(size_t reel, Area area) {
  if (sparks.size() >= mostSparks) return;
  Vec2 from{Any(area.Left() + 8, area.Right() - 8), area.Bottom() + Any(0, 40)};
  sparks.push_back({reel, from, 0, Any(0.9f, 1.6f), Any(90, 170), Any(6, 16), Any(0, 2 * pi), Any(13, 24)});
}

void TravessinAnticipationFx::DrawSparks() {
  for (Spark& one : sparks) one.age += Time().delta;
  std::erase_if(sparks, [this](const Spark& one) { return one.age >= one.life || reels[one.reel]->Fade() <= 0; });
  for (const Spark& one : sparks) {
    float twinkle = 0.6f + 0.4f * std::sin(30 * static_cast<float>(Time().game) + one.phase);
    mesh->AddQuad(one.from + Vec2{one.sway * std::sin(4 * one.age + one.phase), one.age * one.speed}, one.size, 0,
                  sparkColor.WithAlpha(twinkle * std::sin(pi * one.age / one.life) * reels[one.reel]->Fade()));
  }
}

// ---- the sky

void TravessinBlinkingBackground::Show(bool on) {
  isActive = on;
  KillTweens(this);
  TweenValue(this, fade, on ? 1 : 0, on ? 0.25f : 0.35f, [this](float to) { fade = to; }).SetEase(Ease::InOutSine);
}

void TravessinBlinkingBackground::OnLateFrame() { glow->SetAlpha(fade * Lerp(0.15f, 0.6f, pulse->Intensity())); }

}  // namespace games::travessin
