#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/World.h"

namespace engine {

// Plays a film by its address. This one stands for a machine that can't: preparing a film fails on the next frame, and
// the page shows something else in its place. `MpvVideoPlayer` plays them; templates name the one they want.
class VideoPlayer : public Component {
 public:
  enum class State { Empty, Preparing, Ready, Failed };

  virtual void Prepare(const std::string& url);
  virtual void Clear();  // stops, and forgets the film
  State GetState() const { return state; }
  bool IsReady() const { return state == State::Ready; }

  virtual void Play() {}
  virtual void Pause() {}
  virtual void Stop() {}  // and back to the beginning
  virtual bool IsPlaying() const { return false; }
  virtual double Length() const { return 0; }  // seconds
  virtual double Time() const { return 0; }
  virtual void Seek(double seconds) {}
  virtual void SetMuted(bool muted) {}
  Event<> Ended;

 protected:
  State state = State::Empty;

 private:
  Routine Fail();
};

}  // namespace engine
