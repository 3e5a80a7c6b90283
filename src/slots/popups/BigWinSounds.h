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

// The sounds of a title.
struct BigWinPopupAudioData {
  BigWinPopupType PopupType = field("type", BigWinPopupType::Default);
  std::string MusicName = field("music"), SfxName = field("effect");
  std::string voiceName = field("voice");     // the beginning of the clips' names
  std::string GetVoiceName(bool isRu) const;  // one of three clips
};

// The sounds of the big-win popup. The music of all titles plays at the same time, and only that of the current title
// is audible. The game's own music goes on quietly.
class BigWinSounds {
 public:
  void Begin();  // call it when the popup opens
  void StartCount();
  void EndCount();
  void StartMusic();  // call it when the first title appears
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
