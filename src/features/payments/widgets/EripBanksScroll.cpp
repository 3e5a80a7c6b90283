#include "features/payments/widgets/EripBanksScroll.h"

#include "engine/base/Text.h"
#include "services/images/ImageLoader.h"

namespace features::payments {
namespace {

const Component::Known<PayInBankItem> item;
const Component::Known<EripBanksScroll> scroll;

}  // namespace

void PayInBankItem::OnCreate() {
  if (auto* button = Get<Button>()) button->Clicked.Subscribe(this, &PayInBankItem::OnClick);
}

void PayInBankItem::Init(const EripBankData& bank, bool isSelected) {
  bankId = bank.BankId;
  icon = bank.Icon;
  title->SetText(bank.Name.Text());
  if (frame) frame->SetActive(isSelected);
  fee->SetText(bank.Commission.Text());
  fee->Host()->SetActive(!fee->GetText().empty());
  OnTheme();
}

void PayInBankItem::OnTheme() {
  const std::string& wanted = icon.Shown();
  if (wanted == shownIcon) return;
  shownIcon = wanted;
  image->SetPictureName("payments/bank");
  if (wanted.empty()) return;
  // A row shows other banks while the player scrolls: only the picture that it still wants counts.
  ImageLoader::Load(this, wanted, [this, wanted](PicturePtr picture) {
    if (picture && shownIcon == wanted) image->SetPicture(picture);
  });
}

void EripBanksScroll::OnCreate() {
  if (searchInput) searchInput->Changed.Subscribe(this, &EripBanksScroll::OnSearchInputChange);
  if (clear) clear->Clicked.Subscribe(this, &EripBanksScroll::Reset);
}

void EripBanksScroll::UpdateData(std::vector<EripBankData> banks) {
  initialItemsData = std::move(banks);
  selected.clear();
  Reset();
}

void EripBanksScroll::Renew(std::vector<EripBankData> banks) {
  initialItemsData = std::move(banks);
  Find(searchInput ? searchInput->GetText() : "");
}

void EripBanksScroll::Select(const std::string& bankId) {
  selected = bankId;
  Show();
}

void EripBanksScroll::Reset() {
  if (searchInput) searchInput->SetTextSilently("");
  OnSearchInputChange("");
}

void EripBanksScroll::OnSearchInputChange(std::string text) {
  if (clear) clear->Host()->SetActive(!text.empty());
  Find(text);
  list->ScrollToTop();
}

void EripBanksScroll::Find(const std::string& text) {
  std::string wanted = Lower(Trim(text));
  itemsData.clear();
  for (const EripBankData& bank : initialItemsData)
    if (Lower(bank.Name.RU).find(wanted) != std::string::npos || Lower(bank.Name.EN).find(wanted) != std::string::npos)
      itemsData.push_back(bank);
  Show();
}

void EripBanksScroll::Show() {
  list->Show(itemsData.size(), [this](Object& row, int index) {
    const EripBankData& bank = itemsData[index];
    auto* one = row.Get<PayInBankItem>();
    one->Init(bank, bank.BankId == selected);
    one->Clicked.Subscribe(this, &EripBanksScroll::OnItem);
  });
  list->ShowNote(itemsData.empty() ? RecycledList::Note::Empty : RecycledList::Note::None);
}

void EripBanksScroll::OnItem(const std::string& bankId) {
  auto found = std::ranges::find(itemsData, bankId, &EripBankData::BankId);
  if (found != itemsData.end()) Clicked.Raise(EripBankData(*found));
}

}  // namespace features::payments
