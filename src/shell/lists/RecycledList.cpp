/*
 * Shows a long list with only as many row objects as the view needs, and refills them as the
 * content moves. Place does the layout: it runs each late frame and directly after Show, ShowNote
 * and ScrollTo, but returns early unless the scroll position, the view's height or the counter of
 * wishes has changed. Code that changes what the rows should show must therefore raise that
 * counter and, to have rows filled anew, set their indexes to -1.
 */
#include "shell/lists/RecycledList.h"

#include "engine/ui/Action.h"

namespace shell {
namespace {
const Component::Known<RecycledList> known;
const Action::Known retry("Retry", &RecycledList::Retry);

constexpr int spare = 3;  // rows besides those that fit
}  // namespace

void RecycledList::OnCreate() {
  scroll = Get<ScrollView>();
  for (Object* object : {loading.Get(), empty.Get(), failed.Get(), more.Get()})
    if (object) object->SetActive(false);
}

void RecycledList::Show(size_t entries, Filler filler, std::vector<float> tallerRows) {
  count = static_cast<int>(entries);
  fill = std::move(filler);
  taller = std::move(tallerRows);
  for (Row& one : rows) one.index = -1;
  ++wishes;
  Place();
}

void RecycledList::ShowNote(Note kind) {
  if (std::exchange(note, kind) == kind) return;
  ++wishes;
  Place();
}

float RecycledList::Top(int line) const {
  float top = static_cast<float>(line) * Step();
  for (int above = 0; above < std::min(line, static_cast<int>(taller.size())); ++above) top += Taller(above);
  return top;
}

// Without entries the content is stretched to the view for the note, so its size would say nothing
// about the words; a fixed height stands in.
float RecycledList::HeightOfContents() const {
  constexpr float words = 260;
  if (count) return scroll->Content()->Size().y;
  return note == Note::Empty || note == Note::Failed ? words : 0;
}

int RecycledList::LineAt(float place) const {
  int line = 0;
  for (; line < static_cast<int>(taller.size()) && place >= Step() + Taller(line); ++line)
    place -= Step() + Taller(line);
  return line + static_cast<int>(std::floor(place / (Step() + Taller(line))));
}

void RecycledList::ScrollTo(int index) {
  if (!scroll || !scroll->Content()) return;
  Object* content = scroll->Content();
  scroll->StopMovement();
  float furthest = std::max(0.0f, content->Size().y - scroll->Viewport()->Size().y);
  // The first entry scrolls to the very top, so that the padding above it shows too.
  float place = index ? padding.top + Top(index / columns) : 0;
  content->SetPosition({content->Rect().position.x, std::clamp(place, 0.0f, furthest)});
  Place();
}

void RecycledList::ScrollToEnd() {
  moving.Kill();
  scroll->StopMovement();
  moving = TweenValue(this, scroll->GetNormalizedPosition().y, 0, 0.5f, [this](float place) {
    // While the player drags, the steps of the animation are skipped, so it doesn't fight the
    // finger.
    if (!scroll->IsDragging()) scroll->SetVerticalPosition(place);
  });
}

Object* RecycledList::RowOf(int index) const {
  // Unused rows have the index -1, so a negative index must not match them. An entry that has no
  // row at present gives null.
  for (const Row& one : rows)
    if (one.index == index && index >= 0) return one.object;
  return nullptr;
}

void RecycledList::OnLateFrame() {
  Place();
  // Raised here and not in Place, so that a listener may call Show or ShowNote without being
  // called again from within them. The flag is cleared first, so one set by the listener lasts
  // until the next frame.
  if (std::exchange(isNearEnd, false)) NearEnd.Raise();
}

void RecycledList::Place() {
  if (!scroll || !scroll->Content()) return;
  Object* content = scroll->Content();
  // Must come before the comparison below, as a new number of columns raises wishes.
  FitColumns(content->Size().x);
  // Before its page is laid out, and where other parts leave it no room, the view may be less than nothing.
  float view = std::max(0.0f, scroll->Viewport()->Size().y), from = content->Rect().position.y;
  if (std::exchange(placedFor, {from, view, wishes}) == std::tuple(from, view, wishes)) return;

  float notes = note == Note::None ? 0 : count ? noteHeight : view;
  content->SetSize({content->Size().x, RowsHeight() + notes});
  PlaceNote();

  // A view of 500 with a Step of 100 and two columns gives (5 + 3) * 2 = 16 rows, or fewer if
  // there are fewer entries.
  int fits = (static_cast<int>(std::ceil(view / Step())) + spare) * columns;
  size_t wanted = static_cast<size_t>(std::min(fits, count));
  if (rows.size() < wanted || rows.size() > static_cast<size_t>(fits)) {
    while (rows.size() < wanted) rows.push_back({row.Build(content)});
    for (; rows.size() > static_cast<size_t>(fits); rows.pop_back())
      if (rows.back().object) rows.back().object->Destroy();
    // An entry's slot depends on the number of rows, so a change of it makes all the assignments
    // void.
    for (Row& one : rows) one.index = -1;
  }
  int furthest = (count - static_cast<int>(wanted) + columns - 1) / columns;  // the last line may not be full
  int first = std::clamp(LineAt(from - padding.top) - 1, 0, furthest) * columns;
  int amount = static_cast<int>(rows.size());
  std::vector<int> indexes(rows.size(), -1);
  // The remainder keeps an entry in its slot while it stays in range. With 8 rows, moving the
  // first entry from 4 to 6 only refills slots 4 and 5, now with entries 12 and 13.
  for (int index = first; index < std::min(count, first + amount); ++index) indexes[index % amount] = index;
  for (size_t slot = 0; slot < rows.size(); ++slot) {
    Row& one = rows[slot];
    if (!one.object) continue;
    one.object->SetActive(indexes[slot] >= 0);
    if (std::exchange(one.index, indexes[slot]) == indexes[slot] || one.index < 0) continue;
    RectTransform rect = one.object->Rect();
    auto column = static_cast<float>(one.index % columns), all = static_cast<float>(columns);
    // Outer edges get the padding, and neighbouring columns half the spacing each.
    float left = column ? spacing / 2 : padding.left, right = column + 1 < all ? spacing / 2 : padding.right;
    rect.anchorMin = {column / all, 1};
    rect.anchorMax = {(column + 1) / all, 1};
    rect.pivot = {0.5f, 1};
    rect.position = {(left - right) / 2, -padding.top - Top(one.index / columns)};
    rect.size = {-left - right, rowHeight + Taller(one.index / columns)};
    one.object->SetRect(rect);
    if (fill) Guarded("row of a list", [&] { fill(*one.object, one.index); });
  }
  // Also true if the rows don't fill the view, so a short first page brings the event without any
  // scrolling.
  isNearEnd = from + view + Step() * spare >= RowsHeight();
}

void RecycledList::FitColumns(float width) {
  // Few entries share the whole width.
  int fits = columnWidth > 0 ? std::clamp(static_cast<int>(width / columnWidth), 1, std::max(2, count)) : columns;
  if (std::exchange(columns, fits) == fits) return;
  for (Row& one : rows) one.index = -1;
  ++wishes;
}

void RecycledList::PlaceNote() {
  const std::pair<Object*, Note> notes[] = {{loading.Get(), Note::Loading},
                                            {empty.Get(), Note::Empty},
                                            {failed.Get(), Note::Failed},
                                            {more.Get(), Note::More}};
  for (auto [object, kind] : notes) {
    if (!object) continue;
    object->SetActive(kind == note);
    if (kind != note) continue;
    object->SetAnchors({0, 1}, {1, 1});
    object->SetPivot({0.5f, 1});
    object->SetPosition({0, -RowsHeight()});
    object->SetRectSize({0, count ? noteHeight : scroll->Viewport()->Size().y});
  }
}

}  // namespace shell
