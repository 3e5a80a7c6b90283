#include "slots/kit/cells/TaggedSymbol.h"

#include "engine/scene/Template.h"
#include "engine/ui/Text.h"

namespace slots {
namespace {
const Component::Known<TaggedSymbol> known("TaggedSymbol");
}

void TaggedSymbol::OnCreate() {
  LineSymbol::OnCreate();
  shown = Template(tag).Build(Host());
  shown->SetActive(false);
}

void TaggedSymbol::UpdateData(const SlotIconWithMeta* data) {
  LineSymbol::UpdateData(data);
  if (!shown) return;  // it is being made
  bool has = data && data->SlotIcon && !data->SlotMeta.empty();
  shown->SetActive(has);
  auto* text = has ? shown->GetBelow<Text>() : nullptr;
  if (!text || text->GetText() == data->SlotMeta) return;
  text->SetText(data->SlotMeta);
  KillTweens(shown);
  shown->SetScale(0.2f);
  ScaleTo(shown, 1, 0.35f).SetEase(Ease::OutBack);
}

void TaggedSymbol::ShowWinAnimation(SlotWinLineAnimationType type) {
  LineSymbol::ShowWinAnimation(type);
  if (type == SlotWinLineAnimationType::Full && shown->IsActive()) PunchScale(shown, {0.45f, 0.45f}, 0.9f, 3, 0.6f);
}

}  // namespace slots
