/*
 * Fills one popup in two guises, for binding consents and for additional ones. `Setup` lists what
 * was asked for and isn't given yet, with every switch off, and picks the texts. Each turn of a
 * switch then decides anew whether the first button may be pressed, and consent to e-mail without
 * an address leads away to the page where one is entered.
 */
#include "features/account/agreements/PopupPersonalData.h"

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/prizes/PrizeNames.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/widgets/GeneralPrizeConfig.h"

namespace features::account {
namespace {

const Component::Known<PopupPersonalData> known;

}  // namespace

void PopupPersonalData::Initialize(int variantId) {
  PopupUniversal::Initialize(variantId);
  agreements->AgreementStateChanged.Subscribe(this, &PopupPersonalData::OnAgreementStateChange);
}

void PopupPersonalData::Setup(const std::vector<TypeAgreement>& asked, bool isBindingAgreements) {
  isBinding = isBindingAgreements;
  const PersonalData& record = NeedController<PersonalAgreementsManager>()->PersonalAgreements();
  // Goes through all requestable types, not just the asked ones, so that nothing stays from an
  // earlier showing. A type that is asked for but already given in the record gets false as its
  // last argument, like one that isn't asked for.
  for (TypeAgreement type : PersonalData::GetRequestsTypeAgreements())
    agreements->SetAgreementState(type, false, true,
                                  std::ranges::count(asked, type) && !record.GetAgreementValue(type));
  agreements->CollapseAllTexts();
  agreements->SetVisibleTitleSmsPushEmail(false);
  agreements->SetVisibleTitleAdditional(false);

  image->SetPictureName(isBinding ? "popups/contract" : "popups/letters");

  auto translated = [](const char* term) { return Term(term); };
  UpdateTitle(translated(isBinding ? "Personal_Data_Binding_Title" : "Personal_Data_Additional_Title"));
  UpdateButtonText(1, translated("Cancel"));
  EnableButton(0, true);
  EnableButton(1, !isBinding);
  auto bonuses = record.BonusesForRequiredAgreements();
  bonusCount->Host()->SetActive(!isBinding);
  // Reads `Given`, so it must come after the loop that sets the agreements.
  bonusCount->SetTerm(bonuses.empty()               ? "Personal_Data_Promotions_cut"
                      : agreements->Given().empty() ? "Personal_Data_Promotions_given"
                                                    : "Personal_Data_Promotions");
  if (!bonuses.empty()) bonusCount->SetParameters({NameOf(bonuses[0])});
  SetButton();
}

std::string PopupPersonalData::NameOf(const PersonalBonuses& bonus) {
  // A bonus name that the client doesn't know gets the gift icon: a count of 5 then reads as 5 and
  // a gift. The no-break space keeps the two on one line.
  auto prize = FindWord(ParserTypePrize, bonus.BonusName);
  std::string picture = prize ? LoadAsset<GeneralPrizeConfig>("config/Prizes")->GetSprite(*prize) : "icons/gift";
  return std::to_string(bonus.Count) + "\u00A0<sprite name=" + picture + ">";
}

void PopupPersonalData::OnAgreementStateChange(TypeAgreement type, bool state) {
  SetButton();
  if (type != TypeAgreement::EMAIL || !state || !GetModel<ProfileModel>()->ProfileData.Email.empty()) return;
  // There is no address yet: the player enters one first, then this popup comes again.
  agreements->SetAgreementState(type, false, true, true);
  OnClickClose();
  NeedController<PersonalAgreementsManager>()->SetShowAgainState();
  OpenPage(PageId::AttachEmail);
}

void PopupPersonalData::SetButton() {
  auto given = agreements->Given();
  auto isGiven = [](const auto& one) { return one.second; };
  // Binding consents must all be on, while one is enough among the additional: with one of two on,
  // the button wakes only for the additional. An empty list goes to `all_of`, which is true for
  // nothing, so the player isn't stuck with a sleeping button.
  bool canSend = isBinding || given.empty() ? std::ranges::all_of(given, isGiven) : std::ranges::any_of(given, isGiven);
  MakeButtonInteractable(0, canSend);
  UpdateButtonText(0, Term(canSend     ? "Setting_Page_Personal_Data_PopUp_6"
                           : isBinding ? "RegisterMissing"
                                       : "ConsentMissing"));
}

}  // namespace features::account
