/*
 * Moves, ages and draws short-lived particles. Play gives the burst at once and OnFrame adds the
 * steady flow, both through Add, which stops at the limit. Paint derives size, color and picture
 * from each particle's age. Paint also notes that it ran, and OnFrame asks for another drawing
 * only after such a note.
 */
#include "engine/ui/Particles.h"

#include "engine/scene/World.h"

namespace engine {
namespace {

const Component::Known<Particles> known;

// The value of a list at a part of the way from its first to its last.
template <class V> V Over(const std::vector<V>& values, float part, V otherwise) {
  if (values.empty()) return otherwise;
  // With three values, 0.75 of the way gives 1.5: halfway between the second and the third. At the
  // very end there is no next value, so the last one is returned.
  float at = Clamp01(part) * static_cast<float>(values.size() - 1);
  size_t i = static_cast<size_t>(at);
  return i + 1 < values.size() ? Lerp(values[i], values[i + 1], at - static_cast<float>(i)) : values.back();
}

}  // namespace

Particles::Particles() {
  std::vector<std::string> names = field("pictures");
  for (const std::string& name : names) pictures.push_back(Picture::Find(name));
  particles.reserve(static_cast<size_t>(std::max(0, max)));
}

Particles::Span Particles::ReadSpan(std::string_view key, float otherwise) {
  Json value = raw(key);
  if (value.IsArray()) return {static_cast<float>(value[0].Double()), static_cast<float>(value[1].Double())};
  float both = static_cast<float>(value.Double(otherwise));
  return {both, both};
}

void Particles::OnEnable() {
  if (automatic) Play();
}

void Particles::Play() {
  playing = true;
  // A restart resets the clock and the fraction owed, but those already flying stay and count
  // towards the limit.
  time = due = 0;
  for (int i = 0; i < burst; ++i) Add();
}

void Particles::Stop() { playing = false; }

void Particles::Clear() {
  if (!particles.empty()) Redraw();
  particles.clear();
}

void Particles::Add() {
  if (static_cast<int>(particles.size()) >= max) return;
  Random& random = Random::Shared();
  Particle one;
  one.place = shapeMiddle + shape * Vec2{random.Range(-0.5f, 0.5f), random.Range(-0.5f, 0.5f)};
  one.way = Matrix::Rotate(direction.Draw())({speed.Draw(), 0});
  // The lower bound keeps Paint from dividing an age by zero.
  one.life = std::max(0.01f, life.Draw());
  one.size = size.Draw();
  one.turn = turn.Draw();
  if (!pictures.empty()) one.picture = static_cast<size_t>(random.Next(static_cast<int>(pictures.size())));
  particles.push_back(one);
}

void Particles::OnFrame() {
  if (!IsAlive()) return;
  float seconds = Time().delta;
  for (Particle& one : particles) {
    one.age += seconds;
    one.way += gravity * seconds;
    one.place += one.way * seconds;
    one.angle += one.turn * seconds;
  }
  // Removal comes before adding, so that the dead make room under the limit and new ones are first
  // drawn at age 0.
  std::erase_if(particles, [](const Particle& one) { return one.age >= one.life; });
  if (playing) {
    time += seconds;
    // The fraction is carried over: if a frame brings 1.6, the first adds one and keeps 0.6, the
    // next has 2.2 and adds two. What the limit refuses is dropped, not owed.
    for (due += rate * seconds; due >= 1; --due) Add();
    if (duration > 0 && time >= duration) playing = false;
  }
  if (!std::exchange(isSeen, false)) return;
  constexpr float slow = 40;  // units a second: such drifting needs few frames
  const bool isCalm = playing && duration == 0 && speed.most <= slow && gravity == Vec2{} && flip == 0;
  // The difference counts just what Redraw added, so other changes in the same frame aren't passed
  // to Overlook.
  const uint64_t before = Object::changes;
  Redraw();
  if (isCalm) World::Current().Overlook(Object::changes - before);
}

void Particles::Paint(Painter& painter, Area) {
  isSeen = true;
  Matrix here = painter.matrix;
  for (const Particle& one : particles) {
    float part = one.age / one.life, width = one.size * Over(sizes, part, 1.0f);
    // With three pictures, a start at 1 and a flip of 8, age 0.5 leads to 5, which wraps to
    // picture 2.
    size_t turned = one.picture + static_cast<size_t>(one.age * flip);
    PicturePtr picture = pictures.empty() ? nullptr : pictures[turned % pictures.size()];
    // The width rules and the height follows the picture: 50 by 100 at width 16 is drawn 32 high.
    Vec2 shown = picture && picture->Size().y > 0 ? Vec2{width, width * picture->Size().y / picture->Size().x}
                                                  : Vec2{width, width};
    painter.matrix = here * Matrix::Move(one.place) * Matrix::Rotate(one.angle);
    painter.Draw(picture, {shown * -0.5f, shown}, Over(colors, part, Color{1, 1, 1, 1 - part}));
  }
  painter.matrix = here;
}

}  // namespace engine
