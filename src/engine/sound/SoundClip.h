#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "engine/data/Field.h"

namespace engine {

// A sound by its name below assets/sounds/ ("brellow/spin", an .ogg or .wav file). In data it is written as that name.
// Its file is looked for when it is first needed; a missing one is one log line, and is over as soon as it is played.
class SoundClip {
 public:
  SoundClip() = default;
  explicit SoundClip(std::string name);

  explicit operator bool() const { return facts != nullptr; }
  const std::string& Name() const;
  double Length() const;  // seconds
  const std::filesystem::path& File() const;
  friend bool operator==(const SoundClip&, const SoundClip&) = default;

 private:
  struct Facts {
    std::string name;
    bool known = false;
    std::filesystem::path file;
    double length = 0;
  };
  const Facts& Find() const;
  std::shared_ptr<Facts> facts;
};

template <> struct Reading<SoundClip> {
  static SoundClip Read(const Json& json) { return SoundClip(json.Text()); }
};

}  // namespace engine
