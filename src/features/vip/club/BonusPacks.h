#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "features/vip/VipProgressData.h"

namespace features::vip {

// A pack of prizes and how full it is. Data, each may be absent: "icon", "name" (in capitals), "kind", "amount"
// (when it is full), "progress" ("12 / 20"), "bar", "chosen" (a frame), "button".
class BonusPackItemPrefab : public Component {
 public:
  void OnCreate() override;
  void SetData(const BonusPackItem& pack);
  void SetSelectable(bool isChosen);
  const BonusPackItem& Data() const { return data; }

  Event<BonusPackItemPrefab*> BonusPackItemClicked;

 private:
  void OnClick() { BonusPackItemClicked.Raise(this); }
  Ref<Image> icon = field("icon");
  Ref<Text> name = field("name"), kind = field("kind"), amount = field("amount"), progress = field("progress");
  Ref<Slider> bar = field("bar");
  Ref<Object> chosen = field("chosen");
  Ref<Button> button = field("button");
  BonusPackItem data;
};

// The packs of a status, the most valuable first. "row": a template; "detail": shows the one that was tapped; without
// it the rows say everything themselves.
class BonusPacks : public Component {
 public:
  void SetData(std::vector<BonusPackItem> packs);

 private:
  void Select(BonusPackItemPrefab* row);
  Template row = field("row");
  Ref<Object> parent = field("parent");
  Ref<BonusPackItemPrefab> detail = field("detail");
  std::vector<Ref<BonusPackItemPrefab>> rows;
  PrizeIconType selected = PrizeIconType::None;
};

}  // namespace features::vip
