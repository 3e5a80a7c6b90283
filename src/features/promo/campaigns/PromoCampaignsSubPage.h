#pragma once
#include <optional>

#include "api/PatientOrder.h"
#include "core/time/FreshTerms.h"
#include "features/promo/campaigns/PromoCampaignsScroll.h"
#include "shell/loading/LoadingContent.h"
#include "shell/loading/LoadingOverlay.h"
#include "shell/tabs/SubPageWithTab.h"

namespace features::promo {

// The campaigns that the player can take part in. Joining one leads to its deposit, with the amount kept, or to the
// games in which it counts.
class PromoCampaignsSubPage : public SubPageWithTab {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  void ShowRulesPopup();  // of the one in the middle

 private:
  // What a tap asked for. It travels with its own request: another card may have been tapped meanwhile.
  struct Wish {
    CampaignData campaign;
    PromoCampaignLevel level;
    Decimal amount;
  };
  void Ask();
  void ShowList();
  void OnAllCompleted() { ShowEmptyData(true, false); }
  void ShowEmptyData(bool isEmpty, bool isFast);
  void OnClickParticipate(const CampaignData& campaign, const PromoCampaignLevel& level, Decimal amount);
  void Participate(const Wish& wish, bool force);
  void OnGetParticipateAnswer(const Wish& wish, const ReqEvtArgs& answer);
  void AskToChange(const Wish& wish, const char* title, const char* text);
  void OpenParticipationPage(const Wish& wish);
  void SendAnalytics(const Wish& wish, bool force) const;

  Ref<PromoCampaignsScroll> promoCampaignsScroll = field("promoCampaignsScroll");
  Ref<LoadingContent> loadingContent = field("loadingContent");
  Ref<LoadingOverlay> overlay = field("overlay");
  Ref<CanvasGroup> listGroup = field("listGroup"), emptyGroup = field("emptyGroup");
  float emptyFadeDuration = field("emptyFadeDuration", 0.4f);
  Question campaigns{this};
  FreshTerms fresh{[this] { Ask(); }, 86400};  // asked for again when one of them ends
  PatientOrder participation{this};
  bool hasCome = false;  // what this visit has asked for
  std::optional<bool> displayedEmptyState;
  Sequence fade;
};

}  // namespace features::promo
