#include "lobby/leaderboards/Ticker.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Layout.h"

namespace lobby {
namespace {
const Component::Known<TickerItem> tickerItem;
const Component::Known<Ticker> ticker;
const Component::Known<TickerVerticalSet> vertical;
constexpr float stagger = 0.3f;  // between columns
}  // namespace

void TickerItem::Show(const LeaderboardsDto& win) {
  if (icon) icon->SetPictureName(win.Picture());
  if (text) text->SetText(win.AmountText());
  layout::Rebuild(Host());
}

void Ticker::Run(std::vector<LeaderboardsDto> entries) {
  tickerData = std::move(entries);
  Restart();
}

void Ticker::Restart() {
  for (const auto& one : std::exchange(items, {})) ObjectPool::Recycle(one);
  if (!pool) pool = std::make_unique<ObjectPool>(item, Host());
  float place = 0;
  for (const LeaderboardsDto& win : tickerData) {
    auto* one = pool->Take<TickerItem>(Host());
    if (!one) return;
    one->Show(win);
    one->Host()->SetAnchors({0, 0.5f}, {0, 0.5f});
    one->Host()->SetPivot({0, 0.5f});
    one->Host()->SetPosition({place, 0});
    place += one->Host()->Size().x + spacing;
    items.push_back(one->Host());
  }
}

void Ticker::OnFrame() {
  if (isPaused || items.empty()) return;
  float width = Host()->Size().x, way = width / timeForOneScreen * Time().smoothDelta;
  for (const auto& one : items)
    if (one) one->SetPosition({one->Rect().position.x - way, 0});
  Object *first = items.front(), *last = items.back();
  if (!first || !last || first->Rect().position.x + first->Size().x > 0) return;
  first->SetPosition({std::max(width, last->Rect().position.x + last->Size().x + spacing), 0});
  std::ranges::rotate(items, items.begin() + 1);
}

void TickerVerticalSet::Run(std::vector<LeaderboardsDto> entries) {
  for (const Routine& one : std::exchange(turning, {})) one.Stop();
  for (const auto& column : columns)
    for (Object* child : column ? column->Children() : std::vector<Object*>()) child->Destroy();
  tickerData = std::move(entries);
  next = 0;
  for (size_t i = 0; i < columns.size() && !tickerData.empty(); ++i) turning.push_back(Turn(i));
}

Routine TickerVerticalSet::Turn(size_t column) {
  Ref<Object> home = columns[column], shown;
  if (!home) co_return;
  co_await Seconds(0.01 + stagger * static_cast<double>(column));
  while (!tickerData.empty()) {
    Ref<Object> coming = item.Build(home);
    if (!coming) co_return;
    if (auto* one = coming->Get<TickerItem>()) one->Show(tickerData[next++ % tickerData.size()]);
    float height = home->Size().y;
    coming->SetPosition({0, height});
    MoveYTo(coming, 0, timeForAction).SetEase(Ease::OutSine);
    if (shown) MoveYTo(shown, -height, timeForAction).SetEase(Ease::OutSine);
    co_await Seconds(timeForAction);
    if (shown) shown->Destroy();
    shown = coming;
    co_await Seconds(timeToWait);
    while (isPaused) co_await NextFrame();
  }
}

}  // namespace lobby
