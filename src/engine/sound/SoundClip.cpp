/*
 * Turns a sound's name into facts that clips of the same name share. The constructor only files
 * the name in a table; the file and its length are looked for when Length or File first asks. Both
 * go through Find, which stores what it learns for later calls.
 */
#include "engine/sound/SoundClip.h"

#include <sndfile.h>

#include "engine/base/Log.h"
#include "engine/data/Assets.h"

namespace engine {

SoundClip::SoundClip(std::string name) {
  static auto& all = *new std::map<std::string, std::shared_ptr<Facts>>;
  if (name.empty()) return;
  auto& entry = all[name];
  if (!entry) entry = std::make_shared<Facts>(Facts{name});
  facts = entry;
}

const SoundClip::Facts& SoundClip::Find() const {
  static const Facts nothing;
  // The mark is set before the search, so a sound that is missing or can't be read is searched for
  // and logged once.
  if (!facts || std::exchange(facts->known, true)) return facts ? *facts : nothing;
  // With both files there, the .ogg wins, as a file already found isn't replaced.
  for (const char* kind : {".ogg", ".wav"})
    if (auto file = FindAssetFile("sounds/" + facts->name + kind); file && facts->file.empty()) facts->file = *file;
  SF_INFO info{};
  SNDFILE* sound = facts->file.empty() ? nullptr : sf_open(facts->file.c_str(), SFM_READ, &info);
  const bool isWhole = sound && info.frames < SF_COUNT_MAX;  // where its end is damaged, nobody knows the length
  if (sound) sf_close(sound);
  if (isWhole) {
    facts->length = info.samplerate > 0 ? static_cast<double>(info.frames) / info.samplerate : 0;
  } else {
    MQLogger::LogWarning(facts->file.empty() ? "there is no sound " + facts->name
                                             : "the sound " + facts->name + " can't be read");
  }
  return *facts;
}

const std::string& SoundClip::Name() const {
  static const std::string none;
  return facts ? facts->name : none;
}

double SoundClip::Length() const { return Find().length; }
const std::filesystem::path& SoundClip::File() const { return Find().file; }

}  // namespace engine
