/*
 * Plays named clips on numbered tracks. Play adds a track, and each frame Advance moves it on by
 * the scaled time, shows the picture that is due, raises the marks it passed and lets End start it
 * over or remove it. The tweens of a clip run in the tween loop; the track makes them, passes on
 * the speed and kills them. Callbacks may change the list of tracks, so a track is found again by
 * its serial after they ran.
 */
#include "engine/motion/ClipPlayer.h"

#include "engine/motion/Animated.h"

namespace engine {
namespace {

const Component::Known<ClipPlayer> known;

int PictureCount(const Clip& clip) { return clip.count > 0 ? clip.count : static_cast<int>(clip.pictures.size()); }

// With `count` 8 and "coin/turn*", index 3 gives "coin/turn3". Such a clip needs one name in
// `pictures`, as the first serves for all; only its first star is replaced.
std::string PictureAt(const Clip& clip, int index) {
  std::string name = clip.pictures[clip.count > 0 ? 0 : static_cast<size_t>(index)];
  size_t star = name.find('*');
  return star == name.npos ? name : name.replace(star, 1, std::to_string(index));
}

// Without a length of its own, a clip lasts as long as its longest part: 30 pictures at rate 20
// take 1.5 s, a tween at 1 with 3 loops of 0.5 s ends at 2.5, so it is 2.5. An endless tween
// counts as one pass.
float LengthOf(const Clip& clip) {
  if (clip.length > 0) return clip.length;
  float end = clip.rate > 0 ? static_cast<float>(PictureCount(clip)) / clip.rate : 0;
  for (const TweenStep& step : clip.tweens)
    end = std::max(end, step.at + step.duration * static_cast<float>(std::max(1, step.loops)));
  return end;
}

}  // namespace

void ClipPlayer::OnEnable() {
  if (!automatic.empty()) Play(automatic, true);
}

void ClipPlayer::OnDisable() { ClearAll(); }

const Clip* ClipPlayer::Find(std::string_view name) const {
  auto found = std::find_if(clips.begin(), clips.end(), [&](const Clip& clip) { return clip.name == name; });
  return found == clips.end() ? nullptr : &*found;
}

float ClipPlayer::Length(std::string_view name) const {
  const Clip* clip = Find(name);
  return clip ? LengthOf(*clip) : 0;
}

ClipPlayer::Track* ClipPlayer::On(int number) {
  auto found = std::find_if(tracks.begin(), tracks.end(), [&](const Track& track) { return track.number == number; });
  return found == tracks.end() ? nullptr : &*found;
}

void ClipPlayer::Play(const std::string& name, bool loop, std::function<void()> done, int number) {
  Clear(number);
  // The track keeps this address, so `clips` must not change while it plays.
  const Clip* clip = Find(name);
  if (!clip) MQLogger::LogWarning("there is no clip \"" + name + "\" in " + Host()->Path());
  // A missing clip gets a track of length 0 as well. Advance ends it, so `done` and Ended still
  // come to those who wait for them.
  tracks.push_back({number,
                    name,
                    clip,
                    clip && (loop || clip->loop),
                    0,
                    clip ? LengthOf(*clip) : 0,
                    std::move(done),
                    {},
                    true,
                    ++serials});
  if (clip) Begin(tracks.back());
}

void ClipPlayer::Begin(Track& track) {
  for (Tween& tween : track.tweens) tween.Kill();
  track.tweens.clear();
  for (const TweenStep& step : track.clip->tweens)
    track.tweens.push_back(step.Make(Host()).SetDelay(step.at).SetSpeed(timeScale));
  Show(track);
}

void ClipPlayer::Show(const Track& track) {
  int count = track.clip ? PictureCount(*track.clip) : 0;
  if (!count) return;
  Object* object = track.clip->shown ? track.clip->shown.Get() : Host();
  // At rate 20, place 0.26 shows picture 5. A row of ten stays on picture 9 from 0.5 s on, however
  // long the clip still runs.
  int index = std::clamp(static_cast<int>(track.place * track.clip->rate), 0, count - 1);
  if (auto* pictured = object->Get<IPictured>()) pictured->SetPictureName(PictureAt(*track.clip, index));
}

void ClipPlayer::Clear(int number) {
  Track* track = On(number);
  if (!track) return;
  for (Tween& tween : track->tweens) tween.Kill();
  tracks.erase(tracks.begin() + (track - tracks.data()));
}

void ClipPlayer::ClearAll() {
  while (!tracks.empty()) Clear(tracks.back().number);
}

bool ClipPlayer::IsPlaying(std::string_view name) const {
  return std::any_of(tracks.begin(), tracks.end(),
                     [&](const Track& track) { return name.empty() || track.name == name; });
}

float ClipPlayer::Place(int number) const {
  const Track* track = const_cast<ClipPlayer*>(this)->On(number);
  return track ? track->place : 0;
}

ClipPlayer::Track* ClipPlayer::TrackOf(uint64_t serial) {
  auto at = std::find_if(tracks.begin(), tracks.end(), [&](const Track& track) { return track.serial == serial; });
  return at == tracks.end() ? nullptr : &*at;
}

void ClipPlayer::OnFrame() {
  std::vector<uint64_t> now;  // callbacks may play, clear and replace tracks
  for (const Track& track : tracks) now.push_back(track.serial);
  for (uint64_t serial : now) Advance(serial);
}

void ClipPlayer::Advance(uint64_t serial) {
  Track* track = TrackOf(serial);
  if (!track || std::exchange(track->fresh, false)) return;  // it begins in the frame after the call
  for (Tween& tween : track->tweens) tween.SetSpeed(timeScale);
  float before = track->place, place = std::min(before + Time().delta * timeScale, track->length);
  track->place = place;
  Show(*track);
  // A mark counts when it lies after `before` and not after `place`, so it comes once in a pass.
  // One at 0 would never lie after `before`; it comes with the step that leaves 0.
  if (auto clip = track->clip)
    for (const auto& [mark, at] : clip->marks)
      if ((at > before || (at <= 0 && before <= 0 && place > 0)) && at <= place) Passed.Raise(mark);
  // A handler of Passed may have removed the track or moved the list in memory.
  track = TrackOf(serial);
  // A frozen clip does not end, but a missing one does even then.
  if (track && track->place >= track->length && (timeScale != 0 || !track->clip)) End(*track);
}

void ClipPlayer::End(Track& track) {
  std::string name = track.name;
  // A loop without length would start over each frame, so it ends like a single pass.
  if (track.loop && track.length > 0) {
    track.place = 0;
    Begin(track);
  } else {
    // `done` is taken out and the track erased before the call, so `done` can play the next clip
    // on the same number.
    auto done = std::move(track.done);
    tracks.erase(tracks.begin() + (&track - tracks.data()));  // its tweens rest where they ended
    if (done) Guarded("end of a clip", done);
  }
  Ended.Raise(name);
}

}  // namespace engine
