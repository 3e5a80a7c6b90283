/*
 * Builds the ways to a wheel out of one localized text, spreads them over carousel pages by
 * height, and fades the popup in and out. Activate fills the pages on its first call only, then
 * writes the number of wheels for the player's status, which it reads on each opening. Deactivate
 * fades out and keeps the pages for the next time.
 */
#include "features/wheels/GetWheelPopup.h"

#include <cctype>

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"
#include "engine/ui/Action.h"
#include "engine/ui/UIExtensions.h"
#include "features/vip/VipManager.h"

namespace features::wheels {
namespace {

const Component::Known<GetWheelItem> item;
const Component::Known<HowGetWheelRule> rule;
const Component::Known<GetWheelPopup> known;
const Action::Known close("Close", &GetWheelPopup::Deactivate);

// The sentence about a status names the number. It is empty as long as no imported text does.
std::string GetWheelsAmount(VipStatus status) {
  // A status below 1 takes the first term and one above 4 the fourth. Digits from the whole
  // sentence are run together, so it may hold one number only: "5 wheels in 2 days" would give 52.
  int step = std::clamp(static_cast<int>(status), 1, 4);
  std::string digits, words = Term("VipClub_feature_2" + std::to_string(step));
  std::ranges::copy_if(words, std::back_inserter(digits), [](unsigned char c) { return std::isdigit(c); });
  return digits;
}

}  // namespace

void GetWheelItem::SetData(const std::string& words, const std::string& picture) {
  if (text) text->SetText(words);
  if (image) image->SetPictureName(picture);
}

float GetWheelItem::Height() const {
  // With least at 72, a text 50 high gives 72 and one 80 high gives 96, 16 of it margin.
  return text ? std::max(least, text->PreferredSize(text->Host()->Size().x).y + 16) : least;
}

std::vector<GetWheelItem*> HowGetWheelRule::Build(Object* holder) {
  std::vector<GetWheelItem*> items;
  for (std::string part : Split(Term(term), "||")) {
    if (part.empty()) continue;
    // The first prefix that fits wins and is cut off. A part without a known one keeps all its
    // words and gets the wheel picture.
    auto known = std::ranges::find_if(pictures, [&](const auto& one) { return part.starts_with(one.first); });
    if (known != pictures.end()) part = part.substr(known->first.size());
    auto* one = item.Build<GetWheelItem>(holder);
    if (!one) continue;
    one->SetData(part, known == pictures.end() ? "icons/wheel" : known->second.Text());
    items.push_back(one);
  }
  return items;
}

// Heights of 100, 100 and 100 with most at 250 give pages of 2 and 1. An item of 300 gets a page
// to itself.
std::vector<int> PackPages(const std::vector<float>& heights, float most) {
  std::vector<int> pages;
  float sum = 0;
  for (float height : heights) {
    bool opens = pages.empty() || sum + height > most;
    sum = opens ? height : sum + height;
    if (opens) pages.push_back(1);
    else ++pages.back();
  }
  return pages;
}

void GetWheelPopup::OnCreate() { SetActiveWithInteractable(group, false); }

void GetWheelPopup::Fill() {
  if (std::exchange(isFilled, true)) return;
  // The items are built and measured under the holder first, because their heights decide how many
  // sheets are needed. The counts add up to the number of items, so next stays in range.
  auto items = rule->Build(pages);
  std::vector<float> heights;
  for (auto* one : items) heights.push_back(one->Height());
  size_t next = 0;
  for (int count : PackPages(heights, height)) {
    Object* sheet = page.Build(pages);
    for (; count > 0; --count, ++next) items[next]->Host()->SetParent(sheet);
  }
  carousel->Init();
}

void GetWheelPopup::Activate(const Param&) {
  Fill();
  isActive = true;
  auto* vip = GetController<vip::VipManager>();
  std::string amount = GetWheelsAmount(vip ? vip->GetVipStatus() : VipStatus::None);
  // Only chooses the form of the counted word; the sentence shows the digits themselves.
  int wheels = static_cast<int>(ParseWhole(amount).value_or(0));
  count->SetText(amount.empty() ? Term("Wheels_rules_Popup_NoCount")
                                : Format(Term("Wheels_rules_Popup"), amount, CountedWord("Wheels_count", wheels)));
  SetActiveWithInteractable(group, true);
  group->SetAlpha(0);
  fade = FadeTo(group, 1, 0.2f);
}

void GetWheelPopup::Deactivate() {
  // A second call does nothing. Input is cut off at once, while the picture still fades.
  if (!std::exchange(isActive, false)) return;
  group->SetInteractable(false);
  group->SetBlocksRaycasts(false);
  fade = FadeTo(group, 0, 0.2f);
}

}  // namespace features::wheels
