#pragma once
#include <string>
#include <vector>

#include "engine/motion/Curve.h"
#include "slots/popups/BigWinConfig.h"

namespace services {
class AudioManager;
class AudioSourceController;
}  // namespace services

namespace slots {

// What a title sounds like.
struct BigWinPopupAudioData {
  BigWinPopupType PopupType = field("type", BigWinPopupType::Default);
  std::string MusicName = field("music"), SfxName = field("effect");
  std::string voiceName = field("voice");     // the stem of its clips
  std::string GetVoiceName(bool isRu) const;  // one of three
};

// The sounds of the big-win popup. The music of all titles plays at once, and the titles fade between them; the game's
// own goes on below, lowered.
class BigWinSounds {
 public:
  void Begin();  // the popup opens
  void StartCount();
  void EndCount();
  void StartMusic();  // the first title shows
  void ShowTitle(BigWinPopupType next, float relWin, const BigWinPopupConfig& config, bool isSkipped);
  void StopAll();

 private:
  const BigWinPopupAudioData* Find(BigWinPopupType type) const;
  void Play(const std::string& name, float volume) const;
  void Stop(const char* layer) const;
  void SetMusicVolume(const std::string& name, float volume) const;

  float musicVolume = field("musicVolume", 0.2f), changeSoundDuration = field("changeSoundDuration", 0.075f);
  Curve soundCurve = field("soundCurve");
  std::vector<BigWinPopupAudioData> winSounds = field("winSounds");

  Ref<services::AudioManager> audioManager;
  Ref<services::AudioSourceController> musicSourceController;
  float defMusicVolume = 1;
  BigWinPopupType playedSoundPopupType = BigWinPopupType::Default;
};

}  // namespace slots
