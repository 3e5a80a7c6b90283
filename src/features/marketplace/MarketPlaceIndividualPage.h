#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/names/VipStatus.h"
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Particles.h"
#include "features/marketplace/BuyMetaMoneyPage.h"
#include "features/marketplace/SmallRaffleView.h"
#include "shell/lists/RecycledList.h"
#include "shell/tabs/MarquellRulesPartButton.h"
#include "shell/timers/DigitalTimerAnimation.h"

namespace features::marketplace {

// How a raffle stands.
NAMED_ENUM(PartOfIndividualPageType, None = 0, Ticket = 1, WaitRaffle = 2, FinishedRaffle = 3, RafflePlayingNow = 4,
           WinRaffle = 5)

// The digits of the winning ticket: question marks until it is known, then they roll to it. Data: "digits" (a template
// with a text), "delay" between two, "duration".
class AnimationWinContent : public Component {
 public:
  void ShowUnknown(int tickets);  // as many digits as that number has
  void Show(const std::string& code, bool rolls);

 private:
  void Fit(size_t count);
  void Roll(Text* digit, char last, float after);
  Template digit = field("digit");
  std::vector<Ref<Text>> digits;
  float delay = field("delay", 0.2f), duration = field("duration", 1.5f);
  std::string shown;
  Sequence rolling;
};

// The club's status that a raffle is for: its emblem.
class VipContainer : public Component {
 public:
  void SetActiveVipStatus(VipStatus status);

 private:
  Ref<Image> emblem = field("emblem");
};

// One raffle: before its draw, while it is drawn, and afterwards; and the player's tickets in it. Data: "canvas",
// "tabs" (the raffle, the tickets), "raffle" and "tickets" (canvases), and what they show.
class MarketPlaceIndividualPage : public Component {
 public:
  void OnStart() override;
  void SetPage(const RaffleDetaileData& data, bool isAnother);
  void SetActive(bool active) { canvas->SetEnabled(active); }
  void Leave();

  static PartOfIndividualPageType GetTypePage(const RaffleDetaileData& data);

 private:
  void SelectTab(int tab);
  void ShowPrize();
  void ShowPart();
  void ShowSale();
  void ShowTimer();
  void ShowTickets();
  void OnClickBuyTicket();
  void OnTimerComplite();
  void OnClickLinkRaffle();

  Ref<Canvas> canvas = field("canvas"), raffle = field("raffle"), tickets = field("tickets");
  std::vector<Ref<MarquellRulesPartButton>> tabs = field("tabs");
  Ref<RemotePicture> iconPrize = field("iconPrize");
  Ref<Text> labelPrize = field("labelPrize"), amountParticipant = field("amountParticipant"),
            amountAllChance = field("amountAllChance"), amountMyChance = field("amountMyChance");
  Ref<VipContainer> vipContainer = field("vipContainer");
  Ref<PriceItem> priceItem = field("priceItem");
  Ref<Object> priceHolder = field("priceHolder");
  Ref<Text> priceCaption = field("priceCaption");
  Ref<Text> status = field("status"), labelTimer = field("labelTimer"), dateText = field("dateText");
  Ref<DigitalTimerAnimation> digitalTimer = field("digitalTimer");
  Ref<Button> moreTicketButton = field("moreTicketButton"), linkButton = field("linkButton");
  Ref<Object> saleOver = field("saleOver");  // stands where the button was
  Ref<BuyMetaMoneyPage> buyMetaMoneyPage = field("buyMetaMoneyPage");
  Ref<AnimationWinContent> winContent = field("winContent");
  Ref<Object> winHolder = field("winHolder");
  Ref<Text> idWinner = field("idWinner");
  Ref<Particles> particles = field("particles");
  Ref<RecycledList> ticketList = field("ticketList");

  std::optional<RaffleDetaileData> raffleDetaileData;
  Tween saleEnd;
  PartOfIndividualPageType currentTypeRaffle = PartOfIndividualPageType::None;
};

}  // namespace features::marketplace
