#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/Curve.h"
#include "engine/scene/World.h"

namespace engine {

enum class Loops { Restart, Yoyo };
enum class TweenClock { Game, Real, Fixed };  // Fixed: game time in equal steps, whatever the frames do
struct TweenState;

// Moves a value over time. A handle: the tween itself belongs to the world and ends with its owner, without callbacks.
// Calls chain:  MoveTo(panel, {0, 0}, 0.25f).SetEase(Ease::OutBack).OnComplete([this] { Ready(); });
class Tween {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<TweenState> state) : state(std::move(state)) {}

  const Tween& SetEase(Curve curve) const;
  const Tween& SetDelay(float seconds) const;
  const Tween& SetLoops(int count, Loops kind = Loops::Restart) const;  // below 0: without end
  const Tween& SetClock(TweenClock clock) const;
  const Tween& SetSpeed(float factor) const;
  const Tween& SetId(std::string id) const;
  const Tween& SetAutoKill(bool on) const;  // off: it can be played again after its end
  const Tween& OnStart(std::function<void()> call) const;
  const Tween& OnStep(std::function<void()> call) const;  // after each change
  const Tween& OnLoop(std::function<void()> call) const;  // after each pass
  const Tween& OnComplete(std::function<void()> call) const;
  const Tween& OnKill(std::function<void()> call) const;  // also after a natural end, unless it is kept

  void Play() const;
  void PlayForward() const;
  void PlayBackwards() const;
  void Pause() const;
  void Restart(bool withDelay = true) const;
  void Rewind() const;
  void Complete() const;                   // jumps to the end and says so
  void Kill(bool complete = false) const;  // where it is, without OnComplete
  bool IsAlive() const;                    // not killed
  bool IsPlaying() const;
  float Elapsed() const;   // without the delay
  float Duration() const;  // of one pass
  const std::shared_ptr<TweenState>& State() const { return state; }

 private:
  std::shared_ptr<TweenState> state;
};

// A routine may wait for a tween: until it has ended or was killed.
Waiting operator co_await(const Tween& tween);

// ---- what can be moved. The start value is read when the tween begins, after its delay.
Tween TweenValue(Owner* owner, float from, float to, float seconds, std::function<void(float)> set);
Tween TweenValue(Owner* owner, std::function<float()> get, float to, float seconds, std::function<void(float)> set);
Tween MoveTo(Object* object, Vec2 position, float seconds);  // the anchored position
Tween MoveXTo(Object* object, float x, float seconds);
Tween MoveYTo(Object* object, float y, float seconds);
Tween MoveLocalTo(Object* object, Vec2 place, float seconds);
Tween MoveWorldTo(Object* object, Vec2 place, float seconds);
Tween ScaleTo(Object* object, Vec2 scale, float seconds);
inline Tween ScaleTo(Object* object, float scale, float seconds) {
  return ScaleTo(object, Vec2{scale, scale}, seconds);
}
Tween RotateTo(Object* object, float degrees, float seconds);
Tween SizeTo(Object* object, Vec2 size, float seconds);
Tween FadeTo(Component* target, float alpha, float seconds);    // a group, picture or text
Tween FadeAnew(Component* target, float alpha, float seconds);  // from where it is: whatever moves its alpha now ends
Tween ColorTo(Component* target, Color color, float seconds);
Tween FillTo(Component* target, float part, float seconds);
Tween ShakePosition(Object* object, float seconds, Vec2 strength, int vibrato = 10, float randomness = 90,
                    bool fadeOut = true);
Tween PunchScale(Object* object, Vec2 by, float seconds, int vibrato = 10, float elasticity = 1);
Tween PunchPosition(Object* object, Vec2 by, float seconds, int vibrato = 10, float elasticity = 1);

enum class PathKind { Linear, CatmullRom, Bezier };  // Bezier: point, then groups of control, control, point
Vec2 PointOnPath(const std::vector<Vec2>& points, PathKind kind, float part);
Tween FollowPath(Object* object, std::vector<Vec2> worldPoints, PathKind kind, float seconds);

Tween CallLater(Owner* owner, float seconds, std::function<void()> call, TweenClock clock = TweenClock::Game);

// Tweens and pauses in order. Settings of the members count inside; those of the sequence over the whole.
class Sequence : public Tween {
 public:
  Sequence() = default;  // empty
  explicit Sequence(Owner* owner);
  const Sequence& Append(const Tween& tween) const;
  const Sequence& Join(const Tween& tween) const;  // beside the one appended last
  const Sequence& Insert(float at, const Tween& tween) const;
  const Sequence& AppendInterval(float seconds) const;
  const Sequence& AppendCallback(std::function<void()> call) const;
  const Sequence& InsertCallback(float at, std::function<void()> call) const;
};

// By owner: whatever moves this object, group or component.
void KillTweens(const Owner* owner, bool complete = false);
void KillTweens(const std::string& id, bool complete = false);

}  // namespace engine
