#pragma once
#include <array>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"

namespace games::travessin {
using namespace engine;

// Draws many copies of one small picture at once.
class TravessinFxMesh : public Graphic {
 public:
  TravessinFxMesh();
  void SetSprite(const std::string& name) { sprite = Picture::Find(name); }
  void Clear() {
    points.clear();
    triangles.clear();
  }
  void AddQuad(Vec2 center, float size, float degrees, Color tint);
  // The corners are given clockwise, from the lower left one.
  void AddQuad(std::array<Vec2, 4> corners, std::array<Vec2, 4> on, std::array<Color, 4> tints);
  void Commit();  // draws what was added since `Clear`

  void Paint(Painter& painter, Area area) override;
  bool Covers(Vec2) const override { return false; }

 private:
  PicturePtr sprite;
  std::vector<MeshPoint> points;
  std::vector<uint16_t> triangles;
  bool hadGeometry = false;
};

// Plays bursts of particles, and uses those that have ended again.
class TravessinBurstPool {
 public:
  explicit TravessinBurstPool(Object* parent) : parent(parent) {}
  void Play(const Template& burst, Vec2 place);
  void Clear();

 private:
  Ref<Object> parent;
  std::map<std::string, std::vector<Ref<Particles>>> made;
};

// Moves what flies over the reels: keys to the prizes, wilds and coins out of them, and the win while it is multiplied.
// It knows nothing of the round: callers say what flies where, and wait until it has arrived.
class TravessinFeatureFx : public Component {
 public:
  void OnCreate() override;
  void OnFrame() override;
  void ResetAll();

  // While this is on, everything arrives at once, since the player has tapped to skip.
  void SetSkipping(bool on) { isSkipping = on; }
  Waiting Pause(float seconds);  // gives the player time to read what he has won
  Waiting Wait(float seconds);
  Waiting End(Tween tween);

  enum class Burst { Land, Open, Stamp };
  void Play(Burst kind, Vec2 place);

  // ---- keys, which wait at the lock of their prize until it opens
  struct KeyPose {
    Vec2 place;
    float scale = 1, degrees = 0;
  };
  Routine CoFlyKeyToPrize(KeyPose from, Ref<Object> panel);
  Routine CoUnlockPrizeKeys(Ref<Object> panel, std::function<void()> turns);
  Routine CoFlyKey(KeyPose from, Vec2 to, std::function<void()> turns);  // for a key that opens its prize at once
  void ClearPrizeKeys();
  void HighlightPrize(Object* panel);  // lets a prize sparkle until `ClearPrizeHighlight`
  void ClearPrizeHighlight(Object* panel) { highlights.erase(panel); }

  // ---- what comes out of a prize
  static float SizeOn(const Object* cell);  // how large a symbol is drawn on this cell
  Routine CoFlyWild(std::string picture, Vec2 from, Ref<Object> cell);
  Routine CoFlyCoins(Vec2 from, Ref<Object> target, int count, std::function<void()> firstArrives);

  // ---- the win, which is lifted out of the panel, multiplied, and put back
  Routine CoLiftWin(Ref<Object> source, Decimal amount);
  Routine CoFlyMultiplier(Vec2 from, Decimal multiplier, Decimal total);
  Routine CoCountUpWin(Decimal total, std::function<void(float)> progress);
  Routine CoDropWin(Ref<Object> target);
  void HidePlaque();

 private:
  enum class SparkleKind { Trail, Twinkle, Ember };
  struct Sparkle {
    SparkleKind kind;
    float age, lifetime, size, degrees;
    Vec2 from, to;
    Color color;
  };
  void Spawn(SparkleKind kind, Vec2 world, float size, float lifetime, Vec2 way = {});
  void Twinkles(Vec2 world, int count, float radius);
  void Draw(const Sparkle& sparkle);
  void Shine(Object& panel);
  void EmitTrail(Vec2& last, Vec2 now, float spacing);

  using Step = std::function<void(float)>;
  Tween Fly(Object* flying, Vec2 to, float height, float seconds, Curve ease, Step step, float spacing = 16);
  Object* Take(const char* name, Vec2 size);
  void PutBack(Object* flying);
  Object* TakeKey(const KeyPose& from);
  Tween FlyKey(Object* key, const KeyPose& from, Vec2 to, float scale, float degrees);
  Routine CoUnlock(Ref<Object> key, Vec2 to, std::function<void()> turns);
  Routine CoTurn(Ref<Object> key, std::function<void()> turns);
  Routine CoFlyCoin(Vec2 from, Vec2 to, float delay, std::function<void()> arrives);
  void Punch(Object* target);
  void WriteAmount(const Decimal& amount);
  Vec2 PlaceLabel(const std::string& text, float seconds);
  float FitScale(const std::string& text) const;

  float pauseSpeed = field("pauseSpeed", 0.5f);
  std::string keySprite = field("key"), sparkleSprite = field("sparkle", "effects/sparkle");
  std::vector<std::string> coinSprites = field("coins");
  Template landBurst = field("landBurst"), openBurst = field("openBurst"), stampBurst = field("stampBurst");
  Ref<Object> dim = field("dim"), plaque = field("plaque");
  Ref<Text> plaqueValue = field("plaqueValue"), plaqueLabel = field("plaqueLabel");
  Ref<Text> flyer = field("flyer");  // the multiplier that flies to the win

  Ref<TravessinFxMesh> mesh;
  std::optional<TravessinBurstPool> bursts;
  std::vector<Sparkle> sparkles;
  std::map<std::string, std::vector<Ref<Object>>> idle;  // objects to use again, by the name given to `Take`
  std::vector<Ref<Object>> flying;
  std::map<Object*, std::vector<Ref<Object>>> prizeKeys;
  std::map<Object*, float> highlights;  // for each sparkling panel, the time since its last sparkle
  Ref<Object> punched;
  Vec2 punchedScale;
  Decimal plaqueAmount;
  bool isSkipping = false;
};

}  // namespace games::travessin
