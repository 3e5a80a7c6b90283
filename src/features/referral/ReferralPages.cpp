/*
 * Runs the pages of the referral programme on one set of data and one proxy, both held by the
 * manager. The manager hands them to its pages, reads the levels from the profile, then hands them
 * out again so that the pages can build on what was read. The info page asks for the code when it
 * opens and fills its texts once the answer is there; the rules page makes its rows in Init and
 * its description in Activate.
 */
#include "features/referral/ReferralPages.h"

#include "core/events/ProgressIntEvent.h"
#include "core/market/CountryContainer.h"
#include "engine/base/Format.h"
#include "engine/data/Assets.h"
#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"
#include "engine/device/Clipboard.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Action.h"
#include "services/sharing/NativeShareHelper.h"
#include "services/text/MoneyText.h"

namespace features::referral {
namespace {
const Component::Known<ReferralInfo> info;
const Component::Known<ReferralRulesTableItem> item;
const Component::Known<ReferralRules> rules;
const Action::Known share("Share", &ReferralInfo::Share), copy("Copy", &ReferralInfo::Copy);
}  // namespace

void ReferralSubPage::Init(ReferralProxy* usedProxy, ReferralData* usedData) {
  proxy = usedProxy;
  data = usedData;
}

ReferralManager::ReferralManager(std::vector<ReferralSubPage*> list) : pages(list.begin(), list.end()) {
  for (const auto& page : pages) page->Init(&Proxy, &Data);  // what they had may be another player's
}

void ReferralManager::Activate() {
  // Without levels in the profile the code isn't asked for here, and no progress is published.
  if (Data.TakeFromProfile())
    Proxy.GetCode([](const ReferralCodeData& code) {
      EventBusController::Publish(ProgressIntEvent(code.registrationCount, ProgressTypeEvent::ReferralCount));
    });
  // A second round after the one in the constructor: ReferralRules makes its rows in Init, so
  // without it they would show the levels from before the profile was read. A page may have gone
  // since then, hence the check.
  for (const auto& page : pages)
    if (page) page->Init(&Proxy, &Data);
}

// ---- the code

void ReferralInfo::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  SendAnalyticEvent.Raise("mq_open_page_referral_program");
  if (!data) return;
  const std::string& ownBack = CountryContainer::Current().countryDependingUIElements.referralBackSprite;
  // A market without a picture of its own has the object switched off, rather than an empty
  // picture set.
  back->Host()->SetActive(!ownBack.empty());
  if (!ownBack.empty()) back->SetPictureName(ownBack);
  header->SetTerm(data->HasLevels() ? "rd_ReferralInfo0" : "ReferralInfoPlain");
  header->SetParameters(
      {data->MaxBonus(), CountedWord("ReferralSpins", data->MaxBonus()), MoneyText(data->MinPayment())});
  loadingContent->Ask(WhileAlive(this, [this] { Ask(); }));
}

// Asking may also create a code on the server, when the player has none yet. A failure goes to the
// loading content, which was given this method as its way to ask.
void ReferralInfo::Ask() {
  proxy->GetOrGenerateCode(WhileAlive(this, [this](const ReferralCodeData& found) { OnCode(found); }),
                           WhileAlive(this, [this](ServerError) { loadingContent->Fail(); }));
}

void ReferralInfo::OnCode(const ReferralCodeData& found) {
  // Comes before the texts: Copy and Invitation read the code from the shared data, not from the
  // label, and listeners of CodeChanged hear of it here.
  data->SetCode(found.code);
  code->SetText(found.code);
  friends->SetText(std::to_string(found.registrationCount));
  bonuses->SetText(std::to_string(found.bonusCount));
  friendsWord->SetText(CountedWord("ReferralFriends", found.registrationCount));
  bonusesWord->SetText(CountedWord("ReferralBonuses", found.bonusCount));
  if (copied) copied->SetActive(false);
  loadingContent->Arrive();
}

std::string ReferralInfo::Invitation() const {
  return NativeShareHelper::WithLink(Format(Term("ReferralShareText"), data->Code()));
}

void ReferralInfo::Share() {
  // The code goes to the clipboard too, whatever the player then does with the share dialog.
  Copy();
  // A picture or film may go along: the language tables name its file.
  auto file = FindAssetFile(Term("ReferralShareFile"));
  NativeShareHelper::Share(
      {file ? file->string() : "", Term("ReferralShareSubject"), Term("ReferralShareTitle"), Invitation()});
}

void ReferralInfo::Copy() {
  if (!data || !data->IsCodeValid()) return;
  WriteClipboard(data->Code());
  if (!copied) return;
  copied->SetActive(true);
  CallLater(this, 2, [this] { copied->SetActive(false); });
}

// ---- the rules

void ReferralRulesTableItem::UpdateInfo(const ReferralBonus& level) {
  sum->SetTerm("ReferralPayments");
  sum->SetParameters({MoneyText(level.paymentSum)});
  prize->SetText("x " + std::to_string(level.bonus));
  // Every currency but SUPER_WHEEL gets the common wheel, also None, which stands when the level
  // names no currency.
  icon->SetPictureName(level.currency == BonusBalanceType::SUPER_WHEEL ? "prizes/super_wheel"
                                                                       : "prizes/wheel_of_fortune");
}

void ReferralRules::Init(ReferralProxy* usedProxy, ReferralData* usedData) {
  // The base stores the pointers first; the lines below read the levels through them.
  ReferralSubPage::Init(usedProxy, usedData);
  while (items.size() < data->ReferralBonuses.size()) items.push_back(row.Build<ReferralRulesTableItem>(rows));
  // Rows are added but never removed. With three rows built and two levels now, the third is
  // switched off and keeps its old texts until a third level comes back.
  for (size_t i = 0; i < items.size(); ++i) {
    items[i]->Host()->SetActive(i < data->ReferralBonuses.size());
    if (i < data->ReferralBonuses.size()) items[i]->UpdateInfo(data->ReferralBonuses[i]);
  }
}

void ReferralRules::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  SendAnalyticEvent.Raise("mq_referral_program_open_about");
  if (!data) return;
  // Three wordings: no usable levels, a limit above 0, and a limit of 0 or less, which counts as
  // none. They all get the same four values in the same order, so a translation may leave out
  // those it doesn't need.
  description->SetTerm(!data->HasLevels() ? "ReferralRulesPlain"
                       : data->Limit > 0  ? "ReferralPage_9"
                                          : "ReferralRulesNoLimit");
  description->SetParameters({MoneyText(data->MinPayment()), data->MaxBonus(), AmountText(data->Limit),
                              CountedWord("ReferralSpins", data->MaxBonus())});
}

}  // namespace features::referral
