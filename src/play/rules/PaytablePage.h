#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"

namespace play {

class RulesBetPagePresenter;

struct PaytableCells {
  std::vector<Template> cells = field("cells");
};

// The base of the pay tables of instant games: makes the cells that a game's own page fills.
class PaytablePage : public Component {
 public:
  virtual void InitPaytable();

 protected:
  Ref<RulesBetPagePresenter> rulesBetPagePresenter = field("rulesBetPagePresenter");
  Ref<Object> parentTransform = field("parentTransform");
  Asset<PaytableCells> cellsContainer = field("cellsContainer");
  std::map<float, std::vector<std::vector<double>>> zarvelPaytableData;
  std::map<float, std::vector<double>> paytableData;
  std::vector<Ref<Object>> payCells;
  std::vector<float> keys;
  float bet = 1;
};

}  // namespace play
