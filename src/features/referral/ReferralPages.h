#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/referral/ReferralProxy.h"
#include "shell/loading/LoadingContent.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::referral {

// A part of a page about friends. Its owner reports what it wants reported.
class ReferralSubPage : public DefaultSubPage {
 public:
  virtual void Init(ReferralProxy* proxy, ReferralData* data);
  Event<const std::string&> SendAnalyticEvent;

 protected:
  Ref<ReferralProxy> proxy;
  ReferralData* data = nullptr;  // of the manager, which outlives its pages
};

// Fills what the pages of the programme share: `Activate` when the page opens.
class ReferralManager : public Owner {
 public:
  explicit ReferralManager(std::vector<ReferralSubPage*> pages);
  void Activate();
  ReferralData Data;
  ReferralProxy Proxy;

 private:
  std::vector<Ref<ReferralSubPage>> pages;
};

// The player's code, what it has brought, and the ways to hand it on. "bonusesWord": that follow the counts.
class ReferralInfo : public ReferralSubPage {
 public:
  void Activate(const Param& param) override;
  void Share();
  void Copy();

 private:
  void Ask();
  void OnCode(const ReferralCodeData& found);
  std::string Invitation() const;
  Ref<Text> header = field("header"), code = field("code"), friends = field("friends"), bonuses = field("bonuses"),
            friendsWord = field("friendsWord"), bonusesWord = field("bonusesWord");
  Ref<Object> copied = field("copied");
  Ref<Image> back = field("back");  // what the market has behind its page
  Ref<LoadingContent> loadingContent = field("loadingContent");
};

// A level of the programme.
class ReferralRulesTableItem : public Component {
 public:
  void UpdateInfo(const ReferralBonus& level);

 private:
  Ref<Text> sum = field("sum"), prize = field("prize");
  Ref<Image> icon = field("icon");
};

// The rules, with a row for each level. "row": a template.
class ReferralRules : public ReferralSubPage {
 public:
  void Init(ReferralProxy* proxy, ReferralData* data) override;
  void Activate(const Param& param) override;

 private:
  Ref<Text> description = field("description");
  Template row = field("row");
  Ref<Object> rows = field("rows");
  std::vector<Ref<ReferralRulesTableItem>> items;
};

}  // namespace features::referral
