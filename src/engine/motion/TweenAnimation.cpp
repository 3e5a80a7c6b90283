#include "engine/motion/TweenAnimation.h"

#include "engine/motion/Animated.h"
#include "engine/ui/Action.h"

namespace engine {
namespace {

const Component::Known<TweenAnimation> known;

// {"call": "Window:TweenAnimation.Play", "with": "open"}
const bool playsFromData = [] {
  Action::Register("Play", [](Owner& target, const Json& with) {
    auto* one = dynamic_cast<TweenAnimation*>(&target);
    if (one) one->Play(with.Text());
    return one != nullptr;
  });
  return true;
}();

using Maker = Tween (*)(Object*, const TweenStep&, const Json& to, float seconds);
float Number(const Json& json) { return static_cast<float>(json.Double()); }
Vec2 Pair(const Json& json) { return Reading<Vec2>::Read(json); }

template <class I> Component* Having(Object* object) { return dynamic_cast<Component*>(object->Get<I>()); }

// Points at even distances along the way, so that what follows it keeps its speed.
std::vector<Vec2> EvenWay(std::vector<Vec2> points, bool isRound, PathKind kind) {
  constexpr int steps = 12;  // between two points
  if (points.size() < 2) return points;
  if (isRound) points.push_back(points.front());
  const size_t count = (points.size() - 1) * steps;
  std::vector<Vec2> fine, even;
  std::vector<float> passed;
  for (size_t i = 0; i <= count; ++i) {
    fine.push_back(PointOnPath(points, kind, static_cast<float>(i) / static_cast<float>(count)));
    passed.push_back(i ? passed.back() + (fine[i] - fine[i - 1]).Length() : 0);
  }
  for (size_t i = 0, at = 0; i <= count; ++i) {
    float wanted = passed.back() * static_cast<float>(i) / static_cast<float>(count);
    while (at + 2 < passed.size() && passed[at + 1] < wanted) ++at;
    float length = passed[at + 1] - passed[at];
    even.push_back(Lerp(fine[at], fine[at + 1], length > 0 ? (wanted - passed[at]) / length : 0));
  }
  return even;
}

Tween RunAlong(Object* object, const TweenStep&, const Json& to, float seconds) {
  auto way = EvenWay(ReadValue<std::vector<Vec2>>(to["points"]), to["closed"].Bool(),
                     to["straight"].Bool() ? PathKind::Linear : PathKind::CatmullRom);
  return TweenValue(object, 0, 1, seconds,
                    [object, way](float part) { object->SetPosition(PointOnPath(way, PathKind::Linear, part)); });
}

const std::map<std::string, Maker, std::less<>> makers = {
    {"path", RunAlong},
    {"move", [](Object* o, const TweenStep&, const Json& to, float s) { return MoveTo(o, Pair(to), s); }},
    {"moveX", [](Object* o, const TweenStep&, const Json& to, float s) { return MoveXTo(o, Number(to), s); }},
    {"moveY", [](Object* o, const TweenStep&, const Json& to, float s) { return MoveYTo(o, Number(to), s); }},
    {"moveLocal", [](Object* o, const TweenStep&, const Json& to, float s) { return MoveLocalTo(o, Pair(to), s); }},
    {"scale", [](Object* o, const TweenStep&, const Json& to, float s) { return ScaleTo(o, Pair(to), s); }},
    {"rotate", [](Object* o, const TweenStep&, const Json& to, float s) { return RotateTo(o, Number(to), s); }},
    {"size", [](Object* o, const TweenStep&, const Json& to, float s) { return SizeTo(o, Pair(to), s); }},
    {"fade",
     [](Object* o, const TweenStep&, const Json& to, float s) {
       Component* fading = Having<IFading>(o);
       return fading ? FadeTo(fading, Number(to), s) : Tween();
     }},
    {"color",
     [](Object* o, const TweenStep&, const Json& to, float s) {
       Component* colored = Having<IColored>(o);
       return colored ? ColorTo(colored, Color::Parse(to.Text()), s) : Tween();
     }},
    {"fill",
     [](Object* o, const TweenStep&, const Json& to, float s) {
       Component* filled = Having<IFilled>(o);
       return filled ? FillTo(filled, Number(to), s) : Tween();
     }},
    {"shake", [](Object* o, const TweenStep& step, const Json& to,
                 float s) { return ShakePosition(o, s, Pair(to), step.vibrato); }},
    {"punchScale", [](Object* o, const TweenStep& step, const Json& to,
                      float s) { return PunchScale(o, Pair(to), s, step.vibrato); }},
    {"punchMove", [](Object* o, const TweenStep& step, const Json& to,
                     float s) { return PunchPosition(o, Pair(to), s, step.vibrato); }},
};

}  // namespace

Tween TweenStep::Make(Object* host) const {
  Object* object = target ? target.Get() : host;
  auto maker = makers.find(what);
  if (maker == makers.end()) {
    MQLogger::LogError("\"" + what + "\" is no motion, in " + object->Path());
    return {};
  }
  Tween tween = maker->second(object, *this, to, duration);
  tween.SetEase(ease).SetLoops(loops, yoyo ? Loops::Yoyo : Loops::Restart);
  return tween.OnStart([host, step = *this] { step.JumpToStart(host); });
}

void TweenStep::JumpToStart(Object* host) const {
  if (auto maker = makers.find(what); maker != makers.end() && !from.IsNull())
    maker->second(target ? target.Get() : host, *this, from, 0).Complete();
}

void TweenAnimation::OnEnable() {
  if (automatic.empty()) return;
  Play(automatic);
  if (!Host()->IsShown()) OnShown(false);
}

// An endless automatic set rests while its object is hidden: otherwise every frame would be drawn anew.
void TweenAnimation::OnShown(bool isShown) {
  if (std::ranges::none_of(tweens, [this](const TweenStep& step) { return step.id == automatic && step.loops < 0; }))
    return;
  if (isShown) Get(automatic).Play();
  else Get(automatic).Pause();
}

bool TweenAnimation::Has(const std::string& id) const {
  return std::any_of(tweens.begin(), tweens.end(), [&](const TweenStep& step) { return step.id == id; });
}

float TweenAnimation::Duration(const std::string& id) const {
  float end = 0;
  for (const TweenStep& step : tweens)
    if (step.id == id) end = std::max(end, step.at + step.duration * static_cast<float>(std::max(1, step.loops)));
  return end;
}

Tween TweenAnimation::Get(const std::string& id) {
  auto known = sets.find(id);
  if (known != sets.end() && known->second.IsAlive()) return known->second;
  Sequence set(this);
  set.SetAutoKill(false).SetClock(realTime ? TweenClock::Real : TweenClock::Game);
  bool endless = false;
  for (const TweenStep& step : tweens)
    if (step.id == id) {
      Tween tween = step.Make(Host());
      endless |= step.loops < 0;
      set.Insert(step.at, tween);
    }
  // The whole set repeats then: what moves for ever beside what happens once needs an id of its own.
  if (endless)
    set.SetLoops(-1, std::any_of(tweens.begin(), tweens.end(), [&](const auto& s) { return s.id == id && s.yoyo; })
                         ? Loops::Yoyo
                         : Loops::Restart);
  set.Pause();
  sets[id] = set;
  return set;
}

Tween TweenAnimation::Play(const std::string& id, std::function<void()> done) {
  if (!Has(id)) MQLogger::LogWarning("there is no motion \"" + id + "\" in " + Host()->Path());
  Tween tween = Get(id);
  returns[id].Kill();
  tween.Restart();
  for (const TweenStep& step : tweens)
    if (step.id == id && step.at == 0) step.JumpToStart(Host());  // else it would stand at its end for a frame
  tween.OnComplete([this, id, done = std::move(done)] {
    if (done) done();
    Ended.Raise(id);
  });
  return tween;
}

Tween TweenAnimation::PlayBackwards(const std::string& id, std::function<void()> done) {
  Tween tween = Get(id);
  tween.PlayBackwards();
  returns[id].Kill();
  if (done)
    returns[id] = CallLater(this, tween.Elapsed(), std::move(done), realTime ? TweenClock::Real : TweenClock::Game);
  return tween;
}

void TweenAnimation::Complete(const std::string& id) { Get(id).Complete(); }
void TweenAnimation::Rewind(const std::string& id) { Get(id).Rewind(); }

void TweenAnimation::Stop(const std::string& id) {
  if (auto set = sets.find(id); set != sets.end()) set->second.Pause();
}

void TweenAnimation::StopAll() {
  for (auto& [id, set] : sets) set.Pause();
}

void TweenAnimation::Unload() {
  for (const auto& [id, set] : std::exchange(sets, {})) set.Kill();
}

bool TweenAnimation::IsPlaying(const std::string& id) const {
  auto set = sets.find(id);
  return set != sets.end() && set->second.IsPlaying();
}

TweenAnimation* TweenAnimation::Find(const Object* object, const std::string& id) {
  for (TweenAnimation* one : object->GetAllBelow<TweenAnimation>(Inactive::Include))
    if (one->Has(id)) return one;
  return nullptr;
}

}  // namespace engine
