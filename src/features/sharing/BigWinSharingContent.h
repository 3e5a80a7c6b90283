#pragma once
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/referral/ReferralProxy.h"
#include "features/sharing/SharingManager.h"

namespace features::sharing {

// Something that a player has won or found, as a card.
struct SharedCard {
  std::string title, text, subject;  // the last goes with the picture
  std::string picture, address;      // by its name, and the casino's own in its place once that is here
};

// The picture of a big win, of what a fortune teller has said, or of any other card. It waits for the player's code;
// without one it is shared all the same. "invitation": hidden without a code; "descriptionTerm": of the message that
// goes with it.
class BigWinSharingContent : public SharingContent {
 public:
  void OnStart() override;
  void SetWinningValue(Decimal value);
  void SetPrediction(const std::string& pictureName, const std::string& prediction);
  void Show(const SharedCard& card);

 private:
  void SetCode(const std::string& code);
  void Settle() { IsInitialized = isCodeKnown && isPictureKnown; }
  Ref<Text> win = field("win"), game = field("game"), code = field("code");
  Ref<Object> invitation = field("invitation");
  Ref<Image> picture = field("picture");
  std::string titleTerm = field("titleTerm", "ShareTitle"),
              descriptionTerm = field("descriptionTerm", "ShareDescription");
  std::string subject;
  bool isCodeKnown = false, isPictureKnown = true;
  referral::ReferralProxy proxy;
};

void ShareCard(SharingDataType type, ShareButtonTarget target, const SharedCard& card);

}  // namespace features::sharing
