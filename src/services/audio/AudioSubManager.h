#pragma once
#include <memory>

#include "engine/scene/Component.h"
#include "services/audio/AudioManager.h"

namespace services {

// Brings the sounds of a game along, and takes them away with it.
class AudioSubManager : public Component {
 public:
  AudioContainer& Container() const { return *audioContainer; }
  void RefreshAudioTracks();  // after its clips were replaced

  void OnCreate() override;  // a game greets before its first frame
  void OnDestroy() override;

 private:
  Asset<AudioContainer> audioContainer = field("audioContainer");
  AudioContainerType audioContainerType = field("audioContainerType", AudioContainerType::Main);
  std::shared_ptr<const AudioTracks> audioTracks;
};

}  // namespace services
