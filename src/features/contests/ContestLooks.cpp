#include "features/contests/ContestLooks.h"

#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "features/contests/ContestData.h"
#include "services/text/TimeLib.h"
#include "services/theme/ColorThemeManager.h"

namespace features::contests {
namespace {

const Component::Known<DayCount> known;
constexpr int longWait = 5;  // days

struct Looks {
  std::vector<ContestLook> looks = field("looks");
  ContestLook over = field("over");
};

Color Between(Color from, Color to, float part) {
  return {from.r + (to.r - from.r) * part, from.g + (to.g - from.g) * part, from.b + (to.b - from.b) * part, 1};
}

std::string Colored(const std::string& letter, Color color) {
  auto byte = [](float part) { return static_cast<int>(std::lround(part * 255)); };
  return fmt::format("<color=#{:02X}{:02X}{:02X}>{}</color>", byte(color.r), byte(color.g), byte(color.b), letter);
}

}  // namespace

const ContestColors& ContestLook::Now() const {
  auto* themes = GetController<services::ColorThemeManager>();
  return themes && themes->IsNightTheme() ? night : day;
}

const ContestLook& LookOf(VipStatus status, bool isOver) {
  static const Asset<Looks> all = LoadAsset<Looks>("features/contests/Looks");
  if (isOver) return all->over;
  auto found = std::ranges::find(all->looks, status, &ContestLook::status);
  return found == all->looks.end() ? all->looks.front() : *found;
}

void ShowTitle(Text* text, const std::string& title, const std::vector<Color>& gradient) {
  text->SetText(title);
  if (gradient.size() < 2 || title.find('<') != title.npos) return;
  const TextLayout& layout = text->SetLayout();
  std::vector<std::string> letters = Characters(title);
  std::vector<float> lines;  // where each letter's line stands
  for (size_t i = 0; i < letters.size(); ++i) lines.push_back(layout.CaretAt(static_cast<int>(i)).min.y);
  std::string colored;
  for (size_t i = 0; i < letters.size();) {
    size_t end = i;
    while (end < letters.size() && std::abs(lines[end] - lines[i]) < 1) ++end;
    for (size_t first = i, length = std::max<size_t>(1, end - first - 1); i < end; ++i) {
      float part = static_cast<float>(i - first) / static_cast<float>(length);
      colored += letters[i] == " " ? " " : Colored(letters[i], Between(gradient[0], gradient[1], part));
    }
  }
  text->SetText(colored);
}

std::string PrizeAmount(long long amount, const std::string& type) {
  if (type == "VIPSTATUS") {
    int days = static_cast<int>(amount);
    if (days >= 30) return std::to_string(days / 30) + " " + Term("g_Contests_DayEnding_4");
    if (days > 13) return std::to_string(days / 7) + " " + Term("g_Contests_DayEnding_5");
    return std::to_string(days) + " " + GetLocalizationDay(days);
  }
  return amount >= (type == "NOT_SYSTEM" ? 2 : 1) ? "x" + std::to_string(amount) : "";
}

// ---- how long it takes

void DayCount::OnCreate() {
  timer->Completed.Subscribe(this, &DayCount::OnEnd);
  Hide();
}

void DayCount::Hide() {
  days->Host()->SetActive(false);
  timer->StopCountdown();
  timer->Host()->SetActive(false);
}

void DayCount::Show(DateTime target) {
  int left = (target - ServerNowLocal()).Days();
  if (left >= longWait) {
    Hide();
    days->SetText(std::to_string(left) + " " + GetLocalizationDay(left));
    return days->Host()->SetActive(true);
  }
  days->Host()->SetActive(false);
  timer->Host()->SetActive(true);
  timer->Init(target);
  timer->StartCountdown();
}

}  // namespace features::contests
