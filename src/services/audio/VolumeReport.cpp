#include "services/audio/VolumeReport.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/phone/Phone.h"
#include "services/audio/AudioManager.h"

namespace services {

void ReportVolume() {
  auto* audio = GetController<AudioManager>();
  AnalyticEvent::Data data = {{"audio_mute", audio && audio->IsMute()},
                              {"sound", audio && audio->IsMuteSoundEffects()},
                              {"mq_music", audio && audio->IsMuteMusic()}};
  if (auto volume = Phone::Current().IsSoundEnabled()) data.insert(data.begin(), {"volume", *volume});
  Analytic::Send({"mq_device_audio_volume", std::move(data)});
}

}  // namespace services
