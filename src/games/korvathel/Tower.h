#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"

namespace games::korvathel {
using namespace slots;

// The symbols that may cover reels, from the cheapest to the dearest, around a fire. The one in force stands beside the
// reels; eggs feed the fire, and the fire decides whether the next one takes its place.
class KorvathelSymbolWheel : public Component {
 public:
  void OnCreate() override;
  void Show(int symbol);
  void Hide();
  Object* Prepare(int symbol);  // turned to it; its place stays empty until `Fill`
  void Fill();

  bool IsAtTop() const { return at > static_cast<float>(symbols.size()) - 1.5f; }
  void Catch(Vec2 from);  // a spark of an egg flies to the fire
  bool HasCaught() const { return caught > 0; }
  bool IsCatching() const { return !sparks.empty(); }
  Routine CoJudge(int next);  // 0: the symbol stays

 private:
  float PlaceOf(int symbol) const;
  void Turn(float to);
  void SetVisible(bool on, float seconds);

  Asset<SlotGameConfig> config = field("config");
  std::vector<int> symbols = field("symbols");
  Template slot = field("slot"), spark = field("spark");
  Ref<Object> ring = field("ring");
  Ref<TweenAnimation> fire = field("fire");  // "hit", "wait", "win", "fail"
  Ref<Particles> flames = field("flames");
  Ref<Toast> told = field("told");  // that another symbol covers reels now
  Vec2 PlaceAt(float part) const;   // of the way round, from the one beside the reels
  // How wide its ends are, and how long its sides; upright.
  Vec2 tall = field("tall", Vec2{52, 250}), round = field("round", Vec2{118, 0});
  float turnTime = field("turnTime", 0.8f), flight = field("flight", 0.7f), arc = field("arc", 150.0f);
  std::vector<Object*> slots;
  std::vector<Object*> sparks;  // on their way
  Ref<LineSlotView> view;
  float at = 0;
  int empty = -1, caught = 0;
};

// Nine symbols of which a light chooses one, faster and then slower; the casino has chosen before. It flies to the
// tower.
class KorvathelSymbolToExpandPopup : public Component {
 public:
  void OnCreate() override;
  Routine CoChoose(int symbol, KorvathelSymbolWheel* tower);
  void Close();

 private:
  void Light(size_t place);
  size_t Other(size_t than, size_t orThan) const;

  Asset<SlotGameConfig> config = field("config");
  std::vector<int> symbols = field("symbols");
  Template slot = field("slot");
  Ref<Object> board = field("board"), flyer = field("flyer");
  Ref<TweenAnimation> motion = field("motion");  // "open", "close"
  float time = field("time", 2.4f), step = field("step", 0.12f), hold = field("hold", 1.1f),
        flight = field("flight", 0.6f);
  float finale = field("finale", 0.5f);       // how often the light leaves the chosen one once more
  std::vector<Curve> paces = field("paces");  // how much longer each step takes: one of them, each time
  // All round the board; behind the chosen one.
  Ref<Particles> idleSparks = field("idleSparks"), selectSparks = field("selectSparks");
  std::vector<Object*> slots;
  Ref<LineSlotView> view;
  size_t lit = 0;
};

}  // namespace games::korvathel
