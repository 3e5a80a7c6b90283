#include "features/sharing/BigWinSharingContent.h"

#include "core/ControllersManager.h"
#include "core/GameNameMapping.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/pages/IPageNavigator.h"

namespace features::sharing {
namespace {

const Component::Known<BigWinSharingContent> known("BigWinSharingContent");

std::string GameTitle() {
  auto* navigator = GetController<IPageNavigator>();
  return navigator
             ? GameNameMapping::GetPrettyGameName(GameNameMapping::GetGameNameByIdPageId(navigator->CurrentPageId()))
             : "";
}

}  // namespace

void BigWinSharingContent::OnStart() {
  if (game) game->SetText(GameTitle());
  SetCode("");  // the words stand even when the code never comes
  IsInited = false;
  proxy.GetOrGenerateCode([this](const referral::ReferralCodeData& data) { SetCode(data.code); },
                          [this](ServerError) { SetCode(""); });
}

void BigWinSharingContent::SetWinningValue(double value) {
  win->SetText(Format(Localization::Instance().GetTranslation("CurrencyAndSum"),
                      NumberFormatHelper::Instance().GetCurrencyOptionalFormat(value)));
}

void BigWinSharingContent::SetPrediction(const std::string& pictureName, const std::string& prediction) {
  picture->SetPictureName(pictureName);
  win->SetText(prediction);
}

void BigWinSharingContent::SetCode(const std::string& value) {
  Localization& words = Localization::Instance();
  if (code) code->SetText(value);
  if (invitation) invitation->SetActive(!value.empty());
  ShareTitle = Format(words.GetTranslation(titleTerm), value);
  ShareSubject = Format(words.GetTranslation(descriptionTerm), GameTitle(), value);
  ShareText = ShareSubject + " " + words.GetTranslation("ShareURL");
  IsInited = true;
}

}  // namespace features::sharing
