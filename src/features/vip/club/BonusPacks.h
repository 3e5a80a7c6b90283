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

// A pack of prizes and how full it is. Data, each may be absent: "icon", "name" (of many), "kind" (of one), "amount"
// (when it is full), "progress" ("12 / 20"), "bar", "chosen" (a frame), "button".
class BonusPuckItemPrefab : public Component {
 public:
  void OnCreate() override;
  void SetData(const BonusPuckItem& pack);
  void SetSelectable(bool isChosen);
  const BonusPuckItem& Data() const { return data; }

  Event<BonusPuckItemPrefab*> OnClickBonusPuckItem;

 private:
  void OnClick() { OnClickBonusPuckItem.Raise(this); }
  Ref<Image> icon = field("icon");
  Ref<Text> name = field("name"), kind = field("kind"), amount = field("amount"), progress = field("progress");
  Ref<Slider> bar = field("bar");
  Ref<Object> chosen = field("chosen");
  Ref<Button> button = field("button");
  BonusPuckItem data;
};

// The packs of a status, the most valuable first. "row": a template; "detail": shows the one that was tapped; without
// it the rows say everything themselves.
class BonusPacks : public Component {
 public:
  void SetData(std::vector<BonusPuckItem> packs);

 private:
  void Select(BonusPuckItemPrefab* row);
  Template row = field("row");
  Ref<Object> parent = field("parent");
  Ref<BonusPuckItemPrefab> detail = field("detail");
  std::vector<Ref<BonusPuckItemPrefab>> rows;
  TypePrize selected = TypePrize::None;
};

}  // namespace features::vip
