/*
 * Fills a card to be photographed and the texts that go with it, and tells when both are ready.
 * OnStart writes the texts without a code, then asks for the code and writes them again; Show may
 * add a picture that has to be loaded. Settle sets IsInitialized once code and picture are both
 * settled, and failures count as settled too.
 */
#include "features/sharing/BigWinSharingContent.h"

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "services/images/ImageLoader.h"
#include "services/sharing/NativeShareHelper.h"
#include "services/text/MoneyText.h"
#include "shell/pages/IPageNavigator.h"

namespace features::sharing {
namespace {

const Component::Known<BigWinSharingContent> known;

std::string GameTitle() {
  auto* navigator = GetController<IPageNavigator>();
  return navigator ? GameOf(navigator->CurrentPageId()).Title() : "";
}

}  // namespace

void BigWinSharingContent::OnStart() {
  // A card given by Show before the start has set its own title, which must stay.
  if (game && subject.empty()) game->SetText(GameTitle());
  SetCode("");           // the words stand even when the code never comes
  if (IsDemo()) return;  // a guest has none
  // SetCode has just marked the code as known. That is right for a guest, but here the real answer
  // is still to come, so it is taken back before asking.
  IsInitialized = isCodeKnown = false;
  proxy.GetOrGenerateCode([this](const referral::ReferralCodeData& data) { SetCode(data.code); },
                          [this](ServerError) { SetCode(""); });
}

void BigWinSharingContent::SetWinningValue(Decimal value) { win->SetText(MoneyText(value)); }

void BigWinSharingContent::SetPrediction(const std::string& pictureName, const std::string& prediction) {
  picture->SetPictureName(pictureName);
  win->SetText(prediction);
}

void BigWinSharingContent::Show(const SharedCard& card) {
  SetPrediction(card.picture, card.text);
  game->SetText(card.title);
  subject = card.subject;
  if (card.address.empty()) return;
  // Serves as both callbacks of the loader, so the card doesn't wait on after either.
  auto settled = [this] {
    isPictureKnown = true;
    Settle();
  };
  isPictureKnown = false;
  services::ImageLoader::GetSpriteForImage(this, card.address, picture, settled, settled);
}

void BigWinSharingContent::SetCode(const std::string& value) {
  // Sentences that name the code have another form for who has none.
  auto said = [&value](const std::string& term, const char* place) {
    // With no code, "ShareDescription" becomes "ShareDescription_NoCode" if its text contains
    // "{1}"; a text without the place is used as it is.
    std::string text = Term(term);
    return value.empty() && text.find(place) != text.npos ? Term(term + "_NoCode") : text;
  };
  if (code) code->SetText(value);
  if (invitation) invitation->SetActive(!value.empty());
  ShareTitle = Format(said(titleTerm, "{0}"), value);
  // The code is {1} here, as {0} is the game's title; in the title above it is {0}.
  ShareSubject = subject.empty() ? Format(said(descriptionTerm, "{1}"), GameTitle(), value) : subject;
  // A share sheet passes the subject on as well. A clipboard takes the text alone.
  const auto link = Localization::Instance().FindTranslation("ShareURL");
  ShareText =
      link && FindController<services::IShareSheet>() ? *link : services::NativeShareHelper::WithLink(ShareSubject);
  isCodeKnown = true;
  Settle();
}

}  // namespace features::sharing
