/*
 * Fails every film one frame after Prepare, unless Clear has emptied the state meanwhile; Fail
 * changes nothing but Preparing.
 */
#include "engine/video/VideoPlayer.h"

namespace engine {
namespace {

const Component::Known<VideoPlayer> known;

}  // namespace

void VideoPlayer::Prepare(const std::string& url) {
  state = State::Preparing;
  Fail();
}

Routine VideoPlayer::Fail() {
  co_await NextFrame();
  if (state == State::Preparing) state = State::Failed;
}

void VideoPlayer::Clear() { state = State::Empty; }

}  // namespace engine
