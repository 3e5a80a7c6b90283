/*
 * Changes values over time. A TweenState holds the settings, position and callbacks of one tween;
 * Tween handles share it, and the world's TweenLoop holds it until it is dead or part of a
 * sequence. Each frame the loop calls Advance, which uses up the delay and calls GoTo. That
 * reports the passes gone by, and Show applies the eased part or moves the items of a sequence.
 * Start values are read at the first move, so settings chained after the making call still count.
 */
#include "engine/motion/Tween.h"

#include <random>

#include "engine/motion/Animated.h"
#include "engine/motion/DrawPath.h"
#include "engine/motion/Swing.h"

namespace engine {

// How many tweens each owner has, by the slot of its handle: most owners have none when they end theirs.
static std::vector<int>& Owned() {
  // Never destroyed, so a state that dies while the program ends still finds its counter.
  static auto& counts = *new std::vector<int>;
  return counts;
}

struct TweenState : std::enable_shared_from_this<TweenState> {
  explicit TweenState(Handle whose) : owner(whose) {
    if (Owned().size() <= owner.slot) Owned().resize(owner.slot + 1);
    ++Owned()[owner.slot];
  }
  ~TweenState() { --Owned()[owner.slot]; }

  const Handle owner;
  std::string id;
  Curve curve{Ease::OutQuad};
  float duration = 0, delay = 0, delayLeft = 0, speed = 1;
  int loops = 1;
  Loops kind = Loops::Restart;
  TweenClock clock = TweenClock::Game;
  // `begun` is never taken back: a tween that is played again starts from the values read the
  // first time. `complete` keeps onComplete to one call until the tween is rewound or turned
  // round.
  bool autoKill = true, playing = true, backwards = false, alive = true, begun = false, complete = false,
       nested = false;
  // With a duration of 2, position 5 is one second into pass 2, counted from 0.
  double position = 0;  // over all passes
  std::function<void()> onStart, onStep, onLoop, onComplete, onKill;
  std::function<void()> begin;       // reads the start values
  std::function<void(float)> apply;  // of a plain tween: the eased part
  // A shake or a punch: what it has taken from `home` to `away`, and nullptr while nothing is away.
  Vec2 RectTransform::* swings = nullptr;
  // The value without the swing, and the value as the swing last wrote it.
  Vec2 home, away;

  struct Item {
    float at;
    std::shared_ptr<TweenState> tween;
    std::function<void()> call;
  };
  std::vector<Item> items;  // of a sequence
  bool isSequence = false;
  float lastAt = 0, local = -1;  // -1: not even what stands at 0 was shown

  // Slow and without end, as light that glows or turns: it needs few frames.
  bool IsCalm() const {
    // A callback among the items makes a sequence not calm, as does one short tween.
    return loops < 0 && duration >= 1 && clock != TweenClock::Fixed &&
           std::ranges::all_of(items, [](const Item& one) { return one.tween && one.tween->duration >= 1; });
  }

  double Length() const { return duration; }  // sums of the rounder number miss the ends of passes
  // With infinity the clamp in GoTo has no upper end and Advance never finds the tween finished.
  double Total() const { return loops < 0 ? std::numeric_limits<double>::infinity() : Length() * loops; }

  void Call(const std::function<void()>& call) {
    if (call) Guarded("tween callback", std::function<void()>(call));  // it may replace itself
  }

  void Begin() {
    // Marked before the calls, so that a GoTo out of onStart does not begin it a second time.
    if (std::exchange(begun, true)) return;
    Call(onStart);  // may still move what the tween starts from
    if (begin) Guarded("start of a tween", begin);
  }

  // Also inside a sequence, whose own owner may live on.
  bool IsMoving() const { return alive && owner.Get(); }

  // Goes to a place counted over all passes. From 0.9 to 2.2 with a duration of 1, it shows the
  // ends of passes 0 and 1 with an onLoop after each, then 0.2 of pass 2. Each callback may kill
  // the tween, hence the repeated IsMoving.
  void GoTo(double target) {
    if (!IsMoving()) return;
    Begin();
    double total = Total();
    target = std::clamp(target, 0.0, total);
    if (!backwards && duration > 0 && !nested) {
      // Passes that end between two frames are said one by one.
      for (int pass = static_cast<int>(position / Length()) + 1; pass * Length() <= target && IsMoving(); ++pass) {
        Show(duration, PassIsBack(pass - 1));
        position = pass * Length();
        // Between two passes the items go back to their start, so the next pass finds the objects
        // as the first did. A yoyo runs back through them instead, and after the last pass the end
        // stays.
        if (pass * Length() < total && !PassIsBack(pass) && kind == Loops::Restart && isSequence) ResetItems();
        Call(onLoop);
      }
      if (!IsMoving()) return;
    }
    position = target;
    // Without a duration there is nothing to divide by, and the tween stands at its end at once.
    int pass = duration > 0 ? static_cast<int>(position / Length()) : loops;
    float inside = duration > 0 ? static_cast<float>(position - pass * Length()) : 0;
    // At the very end the division gives one pass too many: duration 2, 3 loops and position 6
    // make pass 3 at 0, which would show a beginning. It becomes pass 2 at 2.
    if (position >= total && pass >= loops) {
      pass = std::max(0, loops - 1);
      inside = duration;
    }
    Show(inside, PassIsBack(pass));
    if (IsMoving()) Call(onStep);
  }

  bool PassIsBack(int pass) const { return kind == Loops::Yoyo && pass % 2 == 1; }

  void Show(float inside, bool back) {
    if (back) inside = duration - inside;
    if (isSequence) ShowItems(inside);
    else if (apply) Guarded("tween", [&] { apply(duration > 0 ? curve(inside / duration) : curve(1)); });
  }

  // ---- sequences
  void ResetItems() {
    // Last one first: where several items move the same value, the earliest has the last word and
    // restores the true start.
    for (auto item = items.rbegin(); item != items.rend(); ++item)
      if (TweenState* tween = item->tween.get(); tween && tween->begun) {
        if (tween->isSequence) tween->ResetItems();
        else tween->GoTo(0);
        tween->position = 0;
        tween->complete = false;
      }
    // Callbacks at 0 are due again.
    local = -1;
  }

  // Another tween may have taken an object over from this set. That held for one run only: played again, the set moves
  // everything.
  void TakeBackItems() {
    for (const Item& item : items)
      if (item.tween) {
        item.tween->alive = true;
        item.tween->TakeBackItems();
      }
  }

  void ShowItems(float now) {
    float before = std::exchange(local, now);
    if (now >= before) {
      for (size_t i = 0; i < items.size() && IsMoving(); ++i) {  // a callback may have called the rest off
        // A copy, because a callback may add items and move the list in memory.
        Item item = items[i];
        if (item.at > now) continue;
        if (item.call) {
          // Called when the time crosses it: after `before`, up to and including `now`. The -1 in
          // `local` lets one at 0 be called in the first show. Going back calls none.
          if (item.at > before) Call(item.call);
        } else if (!item.tween->complete && item.tween->IsMoving()) {
          item.tween->GoTo(now - item.at);
          // Advance leaves nested tweens alone and so never finishes them; their onComplete is
          // called here, once per run.
          if (now - item.at >= item.tween->Total() && !std::exchange(item.tween->complete, true))
            Call(item.tween->onComplete);
        }
      }
      return;
    }
    // Undone in reverse order. Items that had not been reached are skipped, and one whose start
    // now lies ahead gets a negative time, which GoTo clamps to its beginning.
    for (size_t i = items.size(); i-- > 0;) {
      Item item = items[i];
      if (!item.tween || !item.tween->begun || item.at > before) continue;
      item.tween->complete = false;
      item.tween->GoTo(now - item.at);
    }
  }

  void Advance(float seconds) {
    if (!alive || !playing || nested) return;
    // Callbacks may drop the other holds on this state while it is still at work.
    auto self = shared_from_this();
    seconds *= speed;
    if (!backwards && delayLeft > 0) {
      // What the frame has left after the delay goes into the movement: with 0.01 to wait and a
      // step of 0.016, it moves by 0.006. The delay runs at the tween's speed too.
      delayLeft -= seconds;
      if (delayLeft > 0) return;
      seconds = -std::exchange(delayLeft, 0.0f);
    }
    GoTo(position + (backwards ? -seconds : seconds));
    // A callback may have killed or paused it, and then it must not finish.
    if (!IsMoving() || !playing) return;
    if (backwards ? position <= 0 : position >= Total()) Finish();
  }

  void Finish() {
    auto self = shared_from_this();
    // Cleared before the call: if onComplete restarts the tween, `playing` is set again and the
    // kill below leaves it alone.
    playing = false;
    if (!backwards && !std::exchange(complete, true)) Call(onComplete);
    if (autoKill && alive && !playing) Kill();
  }

  void Kill() {
    // Marked dead first, so a Kill out of onKill does nothing.
    if (!std::exchange(alive, false)) return;
    playing = false;
    if (swings) ComeHome();
    Call(onKill);
  }

  // What is cut off in mid-swing would stay askew for good.
  void ComeHome() {
    // `swings` is set by Swing alone, whose owner is an Object, so the cast holds.
    auto* object = static_cast<Object*>(owner.Get());
    if (!object) return;
    RectTransform rect = object->Rect();
    // A side that no longer has the value the swing wrote was moved by something else and stays.
    // With home {0, 0}, away {5, 3} and now {5, 8}, the result is {0, 8}.
    for (float Vec2::* side : {&Vec2::x, &Vec2::y})
      if ((rect.*swings).*side == away.*side) (rect.*swings).*side = home.*side;
    object->SetRect(rect);
  }
};

namespace {

// All tweens of one world, moved in its Motion phase.
class TweenLoop : public Owner {
 public:
  TweenLoop() { World::Current().Motion.Subscribe(this, &TweenLoop::Move); }

  void Move() {
    const Clocks& time = Time();
    constexpr double step = 1.0 / 50;
    // Time for the fixed clock is saved up: a frame of 0.05 s gives two steps of 0.02 and leaves
    // 0.01 for the next.
    fixed += time.delta;
    int steps = static_cast<int>(fixed / step);
    fixed -= steps * step;
    size_t count = tweens.size();  // what starts now moves from the next frame on
    for (size_t i = 0; i < count; ++i) {
      // Callbacks may add tweens and so move the list, so this goes by index and holds the state
      // itself. Nothing is erased before the loop is over.
      auto tween = tweens[i];
      // With its owner gone a tween ends silently, without onKill.
      if (!tween->owner.Get()) {
        tween->alive = false;
        continue;
      }
      uint64_t before = Object::changes;
      if (tween->clock == TweenClock::Fixed)
        for (int k = 0; k < steps; ++k) tween->Advance(step);
      else tween->Advance(tween->clock == TweenClock::Real ? time.realDelta : time.delta);
      if (tween->IsCalm()) World::Current().Overlook(Object::changes - before);
    }
    // Nested tweens leave the loop; from then on the items of their sequence hold them.
    std::erase_if(tweens, [](const auto& tween) { return !tween->alive || tween->nested; });
  }

  std::vector<std::shared_ptr<TweenState>> tweens;
  double fixed = 0;
};

TweenLoop& Loop() { return World::Current().Service<TweenLoop>(); }

std::shared_ptr<TweenState> Make(Owner* owner, float seconds) {
  auto state = std::make_shared<TweenState>(Ref(owner)->GetHandle());
  state->duration = std::max(0.0f, seconds);
  // The loop holds it from here on, so a tween runs even if nobody keeps the handle.
  Loop().tweens.push_back(state);
  return state;
}

// A value that is read when the tween begins.
template <class V, class Get, class Set> Tween Change(Owner* owner, float seconds, Get get, V to, Set set) {
  auto state = Make(owner, seconds);
  // Shared, because `begin` writes it and `apply` reads it.
  auto from = std::make_shared<V>();
  state->begin = [from, get] { *from = get(); };
  state->apply = [from, to, set](float t) { set(Lerp(*from, to, t)); };
  return Tween(state);
}

// A swing that dies away: how far out at `part`.
float Punch(float part, int vibrato, float elasticity) {
  float fade = 1 - part;
  // `vibrato` counts half waves, out and back in turn. With 4, part 1/8 gives 0.875 and part 3/8
  // gives -0.625 times `elasticity`; at 0 and 1 it is nothing.
  float wave = std::sin(part * static_cast<float>(std::max(1, vibrato)) * std::numbers::pi_v<float>);
  return fade * (wave < 0 ? wave * elasticity : wave);
}

using States = std::vector<std::shared_ptr<TweenState>>;

template <class P> void Collect(States& found, const std::shared_ptr<TweenState>& tween, P matches) {
  if (!tween || !tween->alive) return;
  // A match is taken whole, without a look at its items.
  if (matches(*tween)) return found.push_back(tween);
  for (const auto& item : tween->items) Collect(found, item.tween, matches);
}

// Away from how it is, and back. Another motion may move the object meanwhile: then it comes back to where that has
// brought it. Several swings of one object have the same home.
Tween Swing(Object* o, Vec2 RectTransform::* value, float seconds, std::function<Vec2(float)> offset) {
  auto state = Make(o, seconds);
  state->curve = Ease::Linear;
  state->id = swing;
  // A plain pointer to itself: a shared one inside its own function would keep the state alive for
  // good.
  state->apply = [o, value, offset = std::move(offset), self = state.get()](float t) {
    RectTransform rect = o->Rect();
    const Vec2 by = offset(t), now = rect.*value;
    // Either nothing is away yet or something else has written the value since. Then home is found
    // anew: if another swing has taken x from 100 to 105, home is 100 and not 105. So two swings
    // at once take turns from one home instead of adding up.
    if (!self->swings || now != self->away) {
      States all;
      for (const auto& tween : Loop().tweens)
        Collect(all, tween, [&](const TweenState& one) { return one.owner == self->owner && one.swings == value; });
      Vec2 home = now;
      for (const auto& one : all)
        for (float Vec2::* side : {&Vec2::x, &Vec2::y})
          if (one->away.*side == now.*side) home.*side = one->home.*side;
      self->home = home;
    }
    // Without an offset nothing is away, and a kill has nothing to bring back.
    self->swings = by != Vec2{} ? value : nullptr;
    rect.*value = self->away = self->home + by;
    o->SetRect(rect);
  };
  return Tween(state);
}

template <class I> I* As(Component* target) {
  I* found = dynamic_cast<I*>(target);
  return found ? found : Ref(target)->Get<I>();
}

}  // namespace

// ---- settings

const Tween& Tween::SetEase(Curve curve) const {
  // An empty Tween, as FadeTo returns when nothing fades, takes all settings without effect, so
  // calls can be chained unchecked.
  if (state) state->curve = std::move(curve);
  return *this;
}
const Tween& Tween::SetDelay(float seconds) const {
  // `delayLeft` is used up, `delay` stays for Rewind.
  if (state) state->delay = state->delayLeft = seconds;
  return *this;
}
const Tween& Tween::SetLoops(int count, Loops kind) const {
  if (state) {
    // A negative count means without end.
    state->loops = count == 0 ? 1 : count;
    state->kind = kind;
  }
  return *this;
}
const Tween& Tween::SetClock(TweenClock clock) const {
  if (state) state->clock = clock;
  return *this;
}
const Tween& Tween::SetSpeed(float factor) const {
  if (state) state->speed = factor;
  return *this;
}
const Tween& Tween::SetId(std::string id) const {
  if (state) state->id = std::move(id);
  return *this;
}
const Tween& Tween::SetAutoKill(bool on) const {
  if (state) state->autoKill = on;
  return *this;
}
const Tween& Tween::OnStart(std::function<void()> call) const {
  if (state) state->onStart = std::move(call);
  return *this;
}
const Tween& Tween::OnStep(std::function<void()> call) const {
  if (state) state->onStep = std::move(call);
  return *this;
}
const Tween& Tween::OnLoop(std::function<void()> call) const {
  if (state) state->onLoop = std::move(call);
  return *this;
}
const Tween& Tween::OnComplete(std::function<void()> call) const {
  if (state) state->onComplete = std::move(call);
  return *this;
}
const Tween& Tween::OnKill(std::function<void()> call) const {
  if (state) state->onKill = std::move(call);
  return *this;
}

// ---- playing

void Tween::Play() const {
  if (IsAlive()) state->playing = true;
}
void Tween::PlayForward() const {
  if (!IsAlive()) return;
  state->backwards = false;
  state->playing = true;
}
void Tween::PlayBackwards() const {
  if (!IsAlive()) return;
  // Items taken over by other tweens run back as well. The way back starts from the present
  // position, knows no delay and ends without onComplete.
  state->TakeBackItems();
  state->backwards = true;
  state->complete = false;
  state->playing = true;
}
void Tween::Pause() const {
  if (state) state->playing = false;
}
void Tween::Rewind() const {
  if (!IsAlive()) return;
  state->TakeBackItems();
  // A plain tween that has not begun has changed nothing. GoTo would begin it, calling onStart and
  // reading start values too early.
  if (state->isSequence) state->ResetItems();
  else if (state->begun) state->GoTo(0);
  state->position = 0;
  state->backwards = false;
  state->complete = state->playing = false;
  state->delayLeft = state->delay;
}
void Tween::Restart(bool withDelay) const {
  if (!IsAlive()) return;
  Rewind();
  if (!withDelay) state->delayLeft = 0;
  state->playing = true;
}
void Tween::Complete() const {
  if (!IsAlive()) return;
  // onComplete may overwrite or destroy the very handle this runs on.
  auto keep = state;
  keep->delayLeft = 0;
  keep->backwards = false;
  int loops = keep->loops;  // an endless one ends with this pass, and is endless again when it is played anew
  // With duration 2 and position 5 this gives 3 loops, so the total is 6, the end of the present
  // pass.
  if (loops < 0) keep->loops = static_cast<int>(keep->position / std::max(keep->duration, 1e-6f)) + 1;
  keep->GoTo(keep->Total());
  keep->Finish();
  keep->loops = loops;
}
void Tween::Kill(bool complete) const {
  if (!state) return;
  auto keep = state;
  if (complete) Complete();
  // Needed after Complete too, for a tween without autoKill; for one already killed it does
  // nothing. onComplete comes before onKill.
  keep->Kill();
}
// False as soon as the owner is gone, even before the loop has noticed.
bool Tween::IsAlive() const { return state && state->alive && state->owner.Get(); }
bool Tween::IsPlaying() const { return IsAlive() && state->playing; }
float Tween::Elapsed() const { return state ? static_cast<float>(state->position) : 0; }
float Tween::Duration() const { return state ? state->duration : 0; }

Waiting operator co_await(const Tween& tween) {
  // Goes on when the tween is dead, has lost its owner, or rests at an end: completed, or played
  // back to 0. A paused one keeps its waiters. An empty handle does not wait.
  return Until([state = tween.State()] {
    return !state || !state->alive || !state->owner.Get() ||
           (!state->playing && (state->complete || (state->backwards && state->position <= 0)));
  });
}

// ---- what can be moved

Tween TweenValue(Owner* owner, float from, float to, float seconds, std::function<void(float)> set) {
  return Change(owner, seconds, [from] { return from; }, to, std::move(set));
}
Tween TweenValue(Owner* owner, std::function<float()> get, float to, float seconds, std::function<void(float)> set) {
  return Change(owner, seconds, std::move(get), to, std::move(set));
}
Tween MoveTo(Object* o, Vec2 to, float seconds) {
  return Change(o, seconds, [o] { return o->Rect().position; }, to, [o](Vec2 v) { o->SetPosition(v); });
}
Tween MoveXTo(Object* o, float to, float seconds) {
  // The other side is read at each step, so a MoveYTo can run on the same object meanwhile.
  return Change(
      o, seconds, [o] { return o->Rect().position.x; }, to,
      [o](float v) { o->SetPosition({v, o->Rect().position.y}); });
}
Tween MoveYTo(Object* o, float to, float seconds) {
  return Change(
      o, seconds, [o] { return o->Rect().position.y; }, to,
      [o](float v) { o->SetPosition({o->Rect().position.x, v}); });
}
Tween MoveLocalTo(Object* o, Vec2 to, float seconds) {
  return Change(o, seconds, [o] { return o->LocalPosition(); }, to, [o](Vec2 v) { o->SetLocalPosition(v); });
}
Tween MoveWorldTo(Object* o, Vec2 to, float seconds) {
  return Change(o, seconds, [o] { return o->WorldPosition(); }, to, [o](Vec2 v) { o->SetWorldPosition(v); });
}
Tween ScaleTo(Object* o, Vec2 to, float seconds) {
  return Change(o, seconds, [o] { return o->Rect().scale; }, to, [o](Vec2 v) { o->SetScale(v); });
}
Tween RotateTo(Object* o, float to, float seconds) {
  // The bare number is interpolated: from 350 to 10 it runs down through 180.
  return Change(o, seconds, [o] { return o->Rect().rotation; }, to, [o](float v) { o->SetRotation(v); });
}
Tween SizeTo(Object* o, Vec2 to, float seconds) {
  return Change(o, seconds, [o] { return o->Rect().size; }, to, [o](Vec2 v) { o->SetRectSize(v); });
}
Tween FadeTo(Component* target, float to, float seconds) {
  auto* fading = As<IFading>(target);
  if (!fading) {
    MQLogger::LogError(Ref(target)->Host()->Path() + " has nothing that fades");
    return Tween();
  }
  // The tween belongs to `target` even if another component does the fading, so KillTweens(target)
  // finds it.
  return Change(
      target, seconds, [fading] { return fading->GetAlpha(); }, to, [fading](float v) { fading->SetAlpha(v); });
}
Tween FadeAnew(Component* target, float to, float seconds) {
  // Ends all tweens of this component, not just its fades.
  KillTweens(target);
  return FadeTo(target, to, seconds);
}
Tween ColorTo(Component* target, Color to, float seconds) {
  auto* colored = As<IColored>(target);
  if (!colored) {
    MQLogger::LogError(Ref(target)->Host()->Path() + " has no colour");
    return Tween();
  }
  return Change(
      target, seconds, [colored] { return colored->GetColor(); }, to, [colored](Color v) { colored->SetColor(v); });
}
Tween FillTo(Component* target, float to, float seconds) {
  auto* filled = As<IFilled>(target);
  if (!filled) {
    MQLogger::LogError(Ref(target)->Host()->Path() + " can't be filled");
    return Tween();
  }
  return Change(target, seconds, [filled] { return filled->GetFill(); }, to, [filled](float v) { filled->SetFill(v); });
}

Tween ShakePosition(Object* o, float seconds, Vec2 strength, int vibrato, float randomness, bool fadeOut) {
  // Each swing goes the other way, turned by some chance; between two it moves straight.
  int swings = std::max(2, static_cast<int>(vibrato * seconds));
  auto places = std::make_shared<std::vector<Vec2>>();
  // Runs when the tween begins, before the first offset is asked for. The places are chosen once,
  // so further passes repeat them.
  auto prepare = [=] {
    // One generator with a fixed seed serves all shakes, so each run of the program draws the same
    // numbers.
    static std::minstd_rand chance(7);
    float angle = static_cast<float>(chance() % 360);
    places->assign(1, Vec2{});
    for (int i = 1; i < swings; ++i) {
      // The chance lies between -1 and 1: with `randomness` 90 the turn is between 90 and 270
      // degrees.
      angle += 180 + (static_cast<float>(chance() % 2001) / 1000 - 1) * randomness;
      float fade = fadeOut ? 1 - static_cast<float>(i) / swings : 1;
      places->push_back(Matrix::Rotate(angle).Direction({1, 0}) * strength * fade);
    }
    // The list begins and ends with zero, so the shake starts at home and comes back to it.
    places->push_back(Vec2{});
  };
  Tween shake =
      Swing(o, &RectTransform::position, seconds, [=](float t) { return PointOnPath(*places, PathKind::Linear, t); });
  shake.State()->begin = prepare;
  return shake;
}

Tween PunchScale(Object* o, Vec2 by, float seconds, int vibrato, float elasticity) {
  return Swing(o, &RectTransform::scale, seconds, [=](float t) { return by * Punch(t, vibrato, elasticity); });
}
Tween PunchPosition(Object* o, Vec2 by, float seconds, int vibrato, float elasticity) {
  return Swing(o, &RectTransform::position, seconds, [=](float t) { return by * Punch(t, vibrato, elasticity); });
}

Vec2 PointOnPath(const std::vector<Vec2>& p, PathKind kind, float part) {
  if (p.empty()) return {};
  // In a Bezier path each third point lies on the path, with two control points between: 7 points
  // make 2 pieces, and an eighth is left out. Other kinds have a piece between each two
  // neighbours.
  int pieces = kind == PathKind::Bezier ? static_cast<int>(p.size() - 1) / 3 : static_cast<int>(p.size()) - 1;
  if (pieces < 1) return part < 0.5f ? p.front() : p.back();
  float place = std::clamp(part, 0.0f, 1.0f) * static_cast<float>(pieces);
  // Pieces take equal shares of the part, however long they are: with 4 points on a linear path,
  // 0.5 is the middle of piece 1. Part 1 would fall behind the last piece and becomes its end.
  int i = std::min(static_cast<int>(place), pieces - 1);
  float t = place - static_cast<float>(i), u = 1 - t;
  if (kind == PathKind::Bezier) {
    const Vec2* q = &p[3 * i];
    return q[0] * (u * u * u) + q[1] * (3 * u * u * t) + q[2] * (3 * u * t * t) + q[3] * (t * t * t);
  }
  // At the ends of the path the outermost point stands in for the neighbour that isn't there.
  auto at = [&](int k) { return p[std::clamp(k, 0, static_cast<int>(p.size()) - 1)]; };
  if (kind == PathKind::Linear) return Lerp(at(i), at(i + 1), t);
  // A Catmull-Rom piece: it goes from b at 0 to c at 1, and a and d only bend it.
  Vec2 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
  return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * (t * t) + (3 * b - a - 3 * c + d) * (t * t * t));
}

Tween FollowPath(Object* o, std::vector<Vec2> points, PathKind kind, float seconds) {
  // Drawn before the points are moved into the tween below. The line owns the call that removes
  // it, so the call lapses if the line is gone earlier.
  if (ArePathsShown() && o->Parent())
    if (Object* way = DrawPath(o->Parent(), points, kind)) CallLater(way, seconds, [way] { way->Destroy(); });
  auto state = Make(o, seconds);
  state->apply = [o, points = std::move(points), kind](float t) { o->SetWorldPosition(PointOnPath(points, kind, t)); };
  return Tween(state);
}

Tween CallLater(Owner* owner, float seconds, std::function<void()> call, TweenClock clock) {
  // A tween that changes nothing. If its owner dies the call is never made; killing it with
  // `complete` makes the call at once.
  return Tween(Make(owner, seconds)).SetClock(clock).OnComplete(std::move(call));
}

// ---- sequences

Sequence::Sequence(Owner* owner) : Tween(Make(owner, 0)) {
  State()->isSequence = true;
  State()->curve = Ease::Linear;
}
const Sequence& Sequence::Insert(float at, const Tween& tween) const {
  auto& own = *State();
  auto child = tween.State();
  if (!child) return *this;
  // From now on the sequence sets its time. Its own speed and clock no longer count.
  child->nested = true;
  // GoTo knows no delay, so the delay becomes part of the place. Inserted at 1 with a delay of 0.5
  // and two loops of 2 s, the tween stands at 1.5 and the sequence lasts at least 5.5.
  at += child->delay;
  child->delay = child->delayLeft = 0;
  if (child->loops < 0) child->loops = 1;  // the sequence would never end
  own.items.push_back({at, child, {}});
  own.duration = std::max(own.duration, at + static_cast<float>(child->Total()));
  return *this;
}
const Sequence& Sequence::Append(const Tween& tween) const {
  // Remembered so that a following Join starts together with this tween. Insert leaves it
  // unchanged.
  State()->lastAt = State()->duration;
  return Insert(State()->lastAt, tween);
}
const Sequence& Sequence::Join(const Tween& tween) const { return Insert(State()->lastAt, tween); }
const Sequence& Sequence::AppendInterval(float seconds) const {
  // A Join after an interval starts with the interval, not after it.
  State()->lastAt = State()->duration;
  State()->duration += seconds;
  return *this;
}
const Sequence& Sequence::AppendCallback(std::function<void()> call) const {
  State()->lastAt = State()->duration;
  return InsertCallback(State()->duration, std::move(call));
}
const Sequence& Sequence::InsertCallback(float at, std::function<void()> call) const {
  State()->items.push_back({at, nullptr, std::move(call)});
  State()->duration = std::max(State()->duration, at);
  return *this;
}

// ---- many at once

namespace {
template <class P> void KillThose(P matches, bool complete) {
  // Nested tweens still in the loop are passed over, as Collect reaches them through their
  // sequence.
  States found;  // ending one may start others
  for (auto& tween : Loop().tweens)
    if (!tween->nested) Collect(found, tween, matches);
  for (auto& tween : found) Tween(tween).Kill(complete);
}
}  // namespace

void KillTweens(const Owner* owner, bool complete) {
  if (!owner) return;
  // Spares the walk through all tweens when the owner has none. The count goes by slot alone, so
  // the search compares the whole handle.
  if (uint32_t slot = owner->GetHandle().slot; slot >= Owned().size() || Owned()[slot] == 0) return;
  KillThose([handle = owner->GetHandle()](const TweenState& tween) { return tween.owner == handle; }, complete);
}
void KillTweens(const std::string& id, bool complete) {
  // Reaches tweens of all owners in the current world, also inside sequences.
  KillThose([&](const TweenState& tween) { return tween.id == id; }, complete);
}

}  // namespace engine
