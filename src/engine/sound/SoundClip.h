#pragma once
#include "engine/data/Field.h"

namespace engine {

// A sound by its name below assets/sounds/ ("brellow/spin", an .ogg or .wav file). In data it is written as that name.
// A missing one is one log line, and is over as soon as it is played.
class SoundClip {
 public:
  SoundClip() = default;
  explicit SoundClip(std::string name);

  explicit operator bool() const { return facts != nullptr; }
  const std::string& Name() const;
  double Length() const { return facts ? facts->length : 0; }  // seconds
  std::filesystem::path File() const { return facts ? facts->file : std::filesystem::path(); }
  friend bool operator==(const SoundClip&, const SoundClip&) = default;

 private:
  struct Facts {
    std::string name;
    std::filesystem::path file;
    double length = 0;
  };
  std::shared_ptr<const Facts> facts;
};

template <>
struct Reading<SoundClip> {
  static SoundClip Read(const Json& json) { return json.Text().empty() ? SoundClip() : SoundClip(json.Text()); }
};

}  // namespace engine
