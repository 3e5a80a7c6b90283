#pragma once
#include "services/audio/AudioManager.h"

namespace services {

// Brings the sounds of a game along, and takes them away with it.
class AudioSubManager : public Component {
 public:
  AudioContainer& Container() const { return *audioContainer; }
  void RefreshAudioTracks();  // after its clips were replaced

  void OnCreate() override { Register(); }  // a game greets before its first frame
  void OnStart() override { Register(); }   // the one before it may have taken them away meanwhile
  void OnDestroy() override;

 private:
  void Register();

  Asset<AudioContainer> audioContainer = field("audioContainer");
  AudioContainerType audioContainerType = field("audioContainerType", AudioContainerType::Main);
  AudioTracks audioTracks;
};

}  // namespace services
