#pragma once
#include <vector>

#include "engine/base/Random.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Many small pictures that come out of a place, fly and fade: sparks, coins, confetti. Data: "pictures" (one is drawn
// for each), "flip" (it goes on to the next so many times a second, as a turning coin does), "rate" (a second), "burst"
// (at once when it starts), "max", "duration" (seconds of giving; 0: until stopped), "life", "speed", "direction"
// (degrees, from the right against the clock), "size", "turn" (degrees a second): one number or [least, most];
// "gravity", "sizes" (factors over the life), "colors" (over the life), "shape" (the size of the rectangle they come
// from), "auto" (starts whenever it becomes active).
class Particles : public Graphic {
 public:
  struct Particle {
    Vec2 place, way;  // in the object's own space; units a second
    float age = 0, life = 1, size = 1, angle = 0, turn = 0;
    size_t picture = 0;
  };

  Particles();
  void OnEnable() override;
  void OnFrame() override;

  void Play();
  void Stop();  // those that fly finish
  void Clear();
  bool IsPlaying() const { return playing; }
  bool IsAlive() const { return playing || !particles.empty(); }
  void SetPicture(PicturePtr one) { pictures = {std::move(one)}; }
  void SetShape(Vec2 middle, Vec2 size) {
    shapeMiddle = middle;
    shape = size;
  }

  std::vector<Particle>& Flying() { return particles; }
  int Most() const { return max; }

  void Paint(Painter& painter, Area area) override;
  bool Covers(Vec2) const override { return false; }

 private:
  struct Span {
    float least, most;
    float Draw() const { return Random::Shared().Range(least, most); }
  };
  static Span ReadSpan(std::string_view key, float otherwise);
  void Add();

  std::vector<PicturePtr> pictures;
  float rate = field("rate", 20.0f);
  int burst = field("burst", 0), max = field("max", 100);
  float duration = field("duration", 0.0f);
  Span life = ReadSpan("life", 1), speed = ReadSpan("speed", 0), direction = ReadSpan("direction", 90),
       size = ReadSpan("size", 16), turn = ReadSpan("turn", 0);
  Vec2 gravity = field("gravity"), shape = field("shape"), shapeMiddle;
  std::vector<float> sizes = field("sizes");
  float flip = field("flip", 0.0f);
  std::vector<Color> colors = field("colors");
  bool automatic = field("auto", false);

  std::vector<Particle> particles;
  bool playing = false;
  bool isSeen = false;  // it was part of the last frame: otherwise it needs no new one
  float time = 0, due = 0;
};

}  // namespace engine
