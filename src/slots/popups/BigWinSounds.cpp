#include "slots/popups/BigWinSounds.h"

#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/data/Localization.h"
#include "services/audio/AudioManager.h"

namespace slots {
namespace {

using enum BigWinPopupType;
constexpr const char* effectsAndVoices[] = {"BWP_SFX_BIG",   "BWP_SFX_MEGA",   "BWP_SFX_ULTRA",
                                            "BWP_VOICE_BIG", "BWP_VOICE_MEGA", "BWP_VOICE_ULTRA"};
constexpr const char* counting = "BWP_COINS";

// The title at which the count will end. The highest one isn't returned, since it has no voice of its own.
BigWinPopupType LastTitle(const BigWinPopupConfig& config, float relWin) {
  BigWinPopupType last = Default;
  for (int type = static_cast<int>(UltraEpicWin); type >= 0; --type) {
    const BigWinValue* value = config.Find(static_cast<BigWinPopupType>(type));
    if (!value) continue;
    last = value->winType;
    if (value->value < relWin) break;
  }
  return last == UltraEpicWin ? EpicWin : last;
}

}  // namespace

std::string BigWinPopupAudioData::GetVoiceName(bool isRu) const {
  return fmt::format("{0}_{1}_{2}", voiceName, Random::Shared().Next(1, 4), isRu ? "ru" : "en");
}

const BigWinPopupAudioData* BigWinSounds::Find(BigWinPopupType type) const {
  auto found = std::find_if(winSounds.begin(), winSounds.end(), [&](const auto& one) { return one.PopupType == type; });
  if (found != winSounds.end()) return &*found;
  MQLogger::LogError(fmt::format("No audio data found... {0}", NameOf(type)));
  return nullptr;
}

void BigWinSounds::Play(const std::string& name, float volume) const {
  if (audioManager) audioManager->PlaySound(name, volume, changeSoundDuration, soundCurve);
}
void BigWinSounds::Stop(const char* layer) const {
  if (audioManager) audioManager->StopSound(layer, changeSoundDuration, soundCurve);
}
void BigWinSounds::SetMusicVolume(const std::string& name, float volume) const {
  if (audioManager) audioManager->ChangeVolume(name, volume, changeSoundDuration, soundCurve);
}

void BigWinSounds::Begin() {
  audioManager = GetController<AudioManager>();
  musicSourceController = audioManager ? audioManager->GetMusicSourceController() : nullptr;
  if (musicSourceController) defMusicVolume = musicSourceController->GetVolume();
  playedSoundPopupType = Default;
}

void BigWinSounds::StartCount() {
  if (audioManager) audioManager->PlaySound("BWP_Money_Progress", AudioContainerType::Main, false);
}
void BigWinSounds::EndCount() { Stop(counting); }

void BigWinSounds::StartMusic() {
  if (musicSourceController) {
    musicSourceController->ChangeVolume(musicVolume, changeSoundDuration, soundCurve);
    // What the game begins meanwhile, as when its free spins end, is as quiet.
    auto keepLow = [music = musicSourceController, low = musicVolume] { music->ChangeVolume(low); };
    audioManager->MusicReinitialized.Subscribe(musicSourceController.Get(), keepLow);
  }
  for (size_t i = 0; i < winSounds.size(); ++i) Play(winSounds[i].MusicName, i == 0 ? 1 : 0.01f);
}

void BigWinSounds::ShowTitle(BigWinPopupType next, float relWin, const BigWinPopupConfig& config, bool isSkipped) {
  for (const BigWinPopupAudioData& before : winSounds)  // a large win passes several titles at once
    if (before.PopupType < next) SetMusicVolume(before.MusicName, 0);
  const BigWinPopupAudioData* audio = Find(next);
  if (!audio) return;
  SetMusicVolume(audio->MusicName, 1);
  if (isSkipped) audio = Find(LastTitle(config, relWin));
  else if (next == UltraEpicWin) return;
  for (const char* layer : effectsAndVoices) Stop(layer);
  if (!audio) return;
  Play(audio->SfxName, 1);
  if (audio->PopupType == playedSoundPopupType) return;
  const BigWinValue* mega = config.Find(MegaWin);
  if (mega && mega->value < relWin) Play(audio->GetVoiceName(Localization::Instance().LanguageCode() == "ru"), 1);
  playedSoundPopupType = audio->PopupType;
}

void BigWinSounds::StopAll() {
  if (musicSourceController) {
    audioManager->MusicReinitialized.Drop(musicSourceController.Get());
    const auto& track = musicSourceController->GetAudioTrack();
    const float usual = track && defMusicVolume > 0 ? track->Volume() : defMusicVolume;  // 0: the game wants silence
    musicSourceController->ChangeVolume(usual, changeSoundDuration, soundCurve);
  }
  musicSourceController = nullptr;
  for (const char* layer : {counting, "BWP_MUSIC_BIG", "BWP_MUSIC_ULTRA", "BWP_MUSIC_MEGA", "BWP_MUSIC_SUPER_ULTRA"})
    Stop(layer);
  for (const char* layer : effectsAndVoices) Stop(layer);
}

}  // namespace slots
