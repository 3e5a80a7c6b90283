#include "games/pennavor/Dice.h"

#include "engine/motion/Tween.h"
#include "engine/scene/World.h"

namespace games::pennavor {
namespace {

const Component::Known<Dice> known("PennavorDice");

constexpr float pi = std::numbers::pi_v<float>;
// The height from which dice fall, the seconds that it takes, and which part of them each bounce takes.
constexpr float height = 130, fall = 0.3f, bounce = 0.5f;
// The chart is seen from sixty degrees above: how much shorter depth and height look from there.
constexpr float seenFromAbove = 0.86f, seenFromBelow = 0.51f;
constexpr float heading = -2.75f;  // dice come from the upper right corner

struct Space {
  float x, y, z;
  friend Space operator+(Space a, Space b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Space operator*(Space a, float by) { return {a.x * by, a.y * by, a.z * by}; }
  float Dot(Space b) const { return x * b.x + y * b.y + z * b.z; }
};
Vec2 Seen(Space at) { return {at.x, at.y * seenFromAbove + at.z * seenFromBelow}; }

// Arranges the faces of a die as on real ones: opposite faces make seven, and 1, 2 and 3 always turn the same way.
std::array<int, 6> Arrange(int up, Random& random) {
  auto axis = [](int face) { return std::min(face, 7 - face) - 1; };
  auto sign = [](int face) { return face < 4 ? 1 : -1; };
  int front = up;
  while (axis(front) == axis(up)) front = random.Next(1, 7);
  int third = 3 - axis(up) - axis(front), hand = (axis(front) + 1) % 3 == third ? 1 : -1;
  int left = hand * sign(front) * sign(up) > 0 ? third + 1 : 6 - third;
  return {front, 7 - front, left, 7 - left, up, 7 - up};
}

float HeightAt(float time) {
  if (time < fall) return height * (1 - time * time / (fall * fall));
  float start = fall, half = fall * bounce, top = height * bounce * bounce;
  while (half > 0.03f && time >= start + 2 * half) {
    start += 2 * half;
    half *= bounce;
    top *= bounce * bounce;
  }
  if (half <= 0.03f) return 0;
  float part = (time - start) / half - 1;
  return top * (1 - part * part);
}

}  // namespace

std::vector<int> Dice::FacesFor(int steps, Random& random) {
  int count = steps < 3 ? 1 : steps <= 6 ? random.Next(1, 4) : steps <= 12 ? random.Next(2, 4) : 3;
  std::vector<int> faces;
  for (int left = count; left > 0; --left) {
    int others = left - 1, least = std::max(1, steps - 6 * others), most = std::min(6, steps - others);
    faces.push_back(random.Next(least, most + 1));
    steps -= faces.back();
  }
  return faces;
}

// ---- what they do

Vec2 Dice::RestOf(int die, int count) const {
  return {(static_cast<float>(die) - static_cast<float>(count - 1) / 2) * gap, die % 2 ? 16.0f : -8.0f};
}
Vec2 Dice::StartOf(int die, int count) const {
  Vec2 start = RestOf(die, count) - Vec2{std::cos(heading), std::sin(heading)} * way;
  return Host()->World()(start + Seen({0, 0, height}));
}

void Dice::Show(const std::vector<int>& faces) {
  Clear();
  Random& random = Random::Shared();
  int count = static_cast<int>(faces.size());
  for (int i = 0; i < count; ++i)
    dice.push_back({Arrange(faces[i], random), RestOf(i, count), heading + random.Range(-0.12f, 0.12f),
                    0.07f * static_cast<float>(i), random.Range(1.2f, 2.4f)});
  TweenValue(this, 0.75f, 1, 0.3f, [this](float part) {
    shown = part;
    Redraw();
  }).SetEase(Ease::OutBack);
}

Routine Dice::CoRoll(std::function<void()> lands) {
  isRolling = true;
  for (time = 0; time < duration + 0.07f * static_cast<float>(dice.size());) {
    bool wasAbove = time < fall;
    co_await NextFrame();
    time += Time().delta;
    if (wasAbove && time >= fall) lands();
    Redraw();
  }
}

void Dice::Hide() {
  KillTweens(this);
  TweenValue(this, shown, 0, 0.2f, [this](float part) {
    shown = part;
    Redraw();
  }).OnComplete([this] { Clear(); });
}

void Dice::Clear() {
  StopRoutines();
  KillTweens(this);
  dice.clear();
  time = shown = 0;
  isRolling = false;
  Redraw();
}

void Dice::OnFrame() {
  if (dice.empty() || isRolling) return;
  hover += Time().delta;
  Redraw();
}

// ---- what is seen

float Dice::WayLeft(const One& one) const { return std::pow(1 - Clamp01((time - one.delay) / duration), 1.5f); }

void Dice::Paint(Painter& painter, Area) {
  std::vector<const One*> order;
  for (const One& one : dice) order.push_back(&one);
  std::ranges::sort(order, [this](const One* a, const One* b) {
    return a->rest.y - std::sin(a->heading) * way * WayLeft(*a) > b->rest.y - std::sin(b->heading) * way * WayLeft(*b);
  });
  for (const One* one : order) PaintOne(painter, *one);
}

void Dice::PaintOne(Painter& painter, const One& one) const {
  float left = WayLeft(one), half = side / 2 * shown, thrown = std::max(0.0f, time - one.delay);
  float up = HeightAt(thrown) + (isRolling ? 0 : 7 * std::sin(hover * 3 + one.delay * 20));
  // A quarter turn for each side's length. Over its edge it is slow, then it falls.
  float tumble = way * left / side * pi / 2;
  tumble += 0.14f * std::sin(4 * tumble);
  float turn = one.heading + one.twist * left * left;
  Vec2 ground = one.rest - Vec2{std::cos(one.heading), std::sin(one.heading)} * (way * left);

  Space ahead{std::cos(turn), std::sin(turn), 0}, aside{-ahead.y, ahead.x, 0}, above{0, 0, 1};
  std::array axes = {ahead * std::cos(tumble) + above * std::sin(tumble), aside,
                     above * std::cos(tumble) + ahead * -std::sin(tumble)};
  float stands = half * (std::abs(axes[0].z) + std::abs(axes[2].z));  // on whatever is lowest

  Vec2 dark{side * 1.7f * shown, side * 1.2f * shown};
  painter.Draw(Picture::Find("effects/glow"), {ground - dark * 0.5f, dark},
               Color{0, 0.05f, 0.15f, 0.75f / (1 + up / 60)});
  constexpr Space eye{0, -seenFromBelow, seenFromAbove}, light{-0.35f, -0.3f, 0.89f};
  for (size_t i = 0; i < 6; ++i) {
    Space normal = axes[i / 2] * (i % 2 ? -1.0f : 1.0f);
    if (normal.Dot(eye) <= 0) continue;
    Space a = axes[(i / 2 + 1) % 3] * half, b = axes[(i / 2 + 2) % 3] * half,
          middle = normal * half + Space{0, 0, up + stands};
    float bright = 0.58f + 0.42f * std::max(0.0f, normal.Dot(light));
    Color color = PaintColor() * Color{bright, bright, std::min(1.0f, bright * 1.06f), 1};
    std::array<MeshPoint, 4> corners;
    for (size_t k = 0; k < 4; ++k) {
      Vec2 on{k == 1 || k == 2 ? 1.0f : 0.0f, k > 1 ? 1.0f : 0.0f};
      corners[k] = {ground + Seen(middle + a * (on.x * 2 - 1) + b * (on.y * 2 - 1)), on, color};
    }
    constexpr std::array<uint16_t, 6> triangles = {0, 1, 2, 0, 2, 3};
    painter.DrawMesh(Picture::Find("games/pennavor/die_" + std::to_string(one.faces[i])), corners, triangles);
  }
}

}  // namespace games::pennavor
