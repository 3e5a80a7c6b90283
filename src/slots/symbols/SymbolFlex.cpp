#include "slots/symbols/SymbolFlex.h"

namespace slots {
namespace {
const Component::Known<SymbolImlFlex> known;
}

void SymbolFlex::UpdateData(const SlotIconWithMeta* data) {
  SymbolContainer::UpdateData(data);
  if (data) type = data->SlotSize;
}

// On a flex reel the uppermost cell shows the whole picture of a tall symbol.
// On a classic reel each cell shows its part.
SymbolContainer::Place SymbolFlex::PicturePlace(const SlotIconWithMeta& data) const {
  if (data.SizeType != SlotSymbolSizeType::Single) return SymbolContainer::PicturePlace(data);
  int cells = std::max(1, static_cast<int>(data.SlotSize));
  return {{0.5f, 1 - static_cast<float>(cells) / 2}, cells};
}

SymbolFlex* SymbolFlex::Head() {
  SymbolFlex* at = this;
  while (SymbolFlex* left = at->leftSymbol) at = left;
  return at;
}

SymbolFlex* SymbolFlex::Tail() {
  SymbolFlex* at = this;
  while (SymbolFlex* right = at->rightSymbol) at = right;
  return at;
}

int SymbolFlex::GetSize() {
  int size = 1;
  for (SymbolFlex* at = Head()->rightSymbol; at; at = at->rightSymbol) ++size;
  return size;
}

void SymbolFlex::SetIconSprite(std::string_view picture) {
  if (!icon) return;
  icon->SetPictureName(picture);
  icon->SetEnabled(!picture.empty());
}

bool SymbolFlex::PlayLow(bool full) {
  const std::string& id = full ? lowFullId : lowShortId;
  if (!lowAnimation || !lowAnimation->Has(id)) return false;
  lowAnimation->Play(id);
  return true;
}

}  // namespace slots
