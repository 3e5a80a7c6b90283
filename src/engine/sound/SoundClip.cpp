#include "engine/sound/SoundClip.h"

#include <sndfile.h>

#include "engine/base/Log.h"
#include "engine/data/Assets.h"

namespace engine {

SoundClip::SoundClip(std::string name) {
  static auto& known = *new std::map<std::string, std::shared_ptr<const Facts>>;
  auto& entry = known[name];
  if (!entry) {
    Facts facts{name};
    for (const char* kind : {".ogg", ".wav", ""})
      if (auto file = FindAssetFile("sounds/" + name + kind); file && facts.file.empty()) facts.file = *file;
    SF_INFO info{};
    if (SNDFILE* sound = facts.file.empty() ? nullptr : sf_open(facts.file.c_str(), SFM_READ, &info)) {
      facts.length = info.samplerate > 0 ? static_cast<double>(info.frames) / info.samplerate : 0;
      sf_close(sound);
    } else {
      LogWarning(facts.file.empty() ? "there is no sound " + name : "the sound " + name + " can't be read");
    }
    entry = std::make_shared<const Facts>(std::move(facts));
  }
  facts = entry;
}

const std::string& SoundClip::Name() const {
  static const std::string none;
  return facts ? facts->name : none;
}

}  // namespace engine
