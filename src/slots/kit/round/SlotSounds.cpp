#include "slots/kit/round/SlotSounds.h"

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "services/audio/AudioManager.h"

namespace slots {

void SlotSounds::Play(const std::string& name, bool isInterruptible, int reel) const {
  PlaySound(prefix + Format(names[name].Text(name), reel, reel + 1), container, isInterruptible);
}

void SlotSounds::PlayOver(const std::string& name, int reel) const {
  if (auto* audio = GetController<AudioManager>())
    audio->PlaySoundOnNewLayer(prefix + Format(names[name].Text(name), reel, reel + 1), container);
}

void SlotSounds::Stop(const std::string& name) const { StopSound(prefix + names[name].Text(name)); }

void SlotSounds::TakeTurn(const std::string& name, int reel) const {
  constexpr int ownSounds = 5;  // further reels land like the last of them
  if (auto* audio = GetController<AudioManager>())
    audio->SetTrackIndex(prefix + Format(names[name].Text(name), reel, reel + 1), container,
                         std::min(reel, ownSounds - 1) - 1);
}

const std::string& SlotSounds::OfLines(const std::vector<int>& symbols) const {
  static const std::string plain = "Winline";
  for (const Line& line : lines)
    if (std::any_of(symbols.begin(), symbols.end(), [&](int id) { return Contains(line.ids, id); })) return line.name;
  return plain;
}

}  // namespace slots
