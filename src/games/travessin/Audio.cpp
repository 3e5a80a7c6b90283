#include "games/travessin/Audio.h"

#include "core/ControllersManager.h"
#include "engine/scene/World.h"
#include "engine/sound/Mixer.h"
#include "services/audio/AudioManager.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/reels/FlexReelsSpinner.h"

namespace games::travessin {
namespace {

const Component::Known<TravessinAudio> audio;
const Component::Known<TravessinReelTickAudio> ticks;

constexpr AudioContainerType container = AudioContainerType::Travessin;
constexpr float minorThird = 1.1892071f;

std::string TrackOf(TravessinSound sound) { return "TRA_" + std::string(NameOf(sound)); }

}  // namespace

// In free spins the notes of the sign are higher, to be in tune with the music.
float TravessinAudio::PitchOf(TravessinSound sound, float pitch) const {
  bool isSign = sound == TravessinSound::SignNote || sound == TravessinSound::SignJingle;
  return isSign && Need<LineSlotView>()->IsFreeSpins() ? pitch * minorThird : pitch;
}

void TravessinAudio::Play(TravessinSound sound, int clip, float pitch, std::optional<float> pan) const {
  auto* manager = GetController<AudioManager>();
  if (!manager || !Need<LineSlotView>()->IsActiveView()) return;
  if (clip < 0 && !pan) manager->PlaySound(TrackOf(sound), container, true, PitchOf(sound, pitch));
  else manager->PlaySoundOnNewLayer(TrackOf(sound), container, clip, PitchOf(sound, pitch), pan.value_or(0));
}

std::string TravessinAudio::PlayVoice(TravessinSound sound, int clip, float volume) const {
  auto* manager = GetController<AudioManager>();
  if (!manager || !Need<LineSlotView>()->IsActiveView()) return {};
  std::string layer = manager->PlaySoundOnNewLayer(TrackOf(sound), container, clip, PitchOf(sound, 1));
  if (volume < 1 && !layer.empty()) manager->ScaleLayerVolume(layer, volume);
  return layer;
}

void TravessinAudio::FadeOutVoice(const std::string& layer, float seconds) const {
  if (auto* manager = GetController<AudioManager>()) manager->StopSound(layer, seconds, Ease::Linear);
}

float TravessinAudio::PanOf(Vec2 world) const {
  float aside = Host()->ToLocal(world).x;
  return std::abs(aside) < 1 ? 0 : aside > 0 ? 0.5f : -0.5f;
}

// ---- the reels

bool ReelTickDistanceClock::Advance(float cells, double now, float cellsPerTick, float interval) {
  if (!(cells > 0) || !std::isfinite(cells)) return false;
  distance += cells / std::max(0.25f, cellsPerTick);
  if (distance < 1) return false;
  distance = std::fmod(distance, 1.0);  // a tick that comes too soon isn't heard, but counts
  if (lastTick >= 0 && now - lastTick < std::max(0.02f, interval)) return false;
  lastTick = now;
  return true;
}

void TravessinReelTickAudio::OnStart() {
  Ref spinner = GetBelow<FlexReelsSpinner>();
  for (ReelFlex* reel : spinner->FlexReels()) {
    tickers.push_back(std::make_unique<Ticker>());
    reel->MovementStarted.Subscribe(this, &TravessinReelTickAudio::OnMovementStarted);
    reel->Travelled.Subscribe(this, &TravessinReelTickAudio::OnTravelled);
  }
}

void TravessinReelTickAudio::OnDisable() {
  for (auto& one : tickers)
    for (AudioSource& audio : one->audioSources) audio.Stop();
}

bool TravessinReelTickAudio::CanPlay() const {
  auto* manager = GetController<AudioManager>();
  return manager && !manager->IsMute() && !manager->IsMuteSoundEffects() && !Mixer::Shared().IsPaused() &&
         Time().scale > 0 && Need<LineSlotView>()->IsActiveView();
}

// Each reel begins at another part of its way, so that two reels never tick at the same time.
void TravessinReelTickAudio::OnMovementStarted(ReelFlex* reel) {
  size_t index = static_cast<size_t>(reel->ReelIndex());
  tickers.at(index)->clock.Reset(static_cast<float>(index) / static_cast<float>(tickers.size()));
}

void TravessinReelTickAudio::OnTravelled(ReelFlex* reel, float cells) {
  size_t index = static_cast<size_t>(reel->ReelIndex());
  Ticker& ticker = *tickers.at(index);
  if (!ticker.clock.Advance(cells, Time().real, cellsPerTick, interval) || clips.empty() || !CanPlay()) return;
  auto audio = std::ranges::find_if(ticker.audioSources, [](const AudioSource& one) { return !one.IsPlaying(); });
  if (audio == ticker.audioSources.end()) return;
  Random& random = Random::Shared();
  int count = static_cast<int>(clips.size()), others = count > 1 && ticker.last >= 0 ? count - 1 : count,
      drawn = random.Next(others);
  if (others < count && drawn >= ticker.last) ++drawn;  // never the same twice
  ticker.last = drawn;
  int moving = 0;
  for (ReelFlex* one : NeedBelow<FlexReelsSpinner>()->FlexReels())
    moving += one->State() == ReelState::Spin || one->State() == ReelState::Stopping;
  audio->clip = clips[drawn];
  audio->pan = index < pans.size() ? pans[index] : 0;
  audio->pitch = 1 + random.Range(-pitchVariation, pitchVariation);
  audio->volume = volume / std::sqrt(static_cast<float>(std::max(1, moving)));
  audio->priority = 160;
  audio->Play();
}

}  // namespace games::travessin
