#include "slots/kit/prizes/JackpotPicks.h"

#include "engine/base/Decimal.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/draw/Picture.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {
const Component::Known<JackpotCounter> known;
}

// ---- one jackpot

void JackpotCounter::NeedThree(bool on) {
  if (!namePlace) namePlace = name->Host()->Rect().position;
  needsThree = on;
  for (Image* lamp : lamps) lamp->Host()->SetActive(on);
  name->Host()->SetPosition(on ? *namePlace : Vec2{});
}

void JackpotCounter::Count(int open) {
  int before = std::exchange(shown, open), all = static_cast<int>(lamps.size());
  for (int i = 0; i < all; ++i) lamps[i]->SetAlpha(i < open ? 1 : 0.16f);
  if (open <= before) {
    motion->StopAll();
    return motion->Complete("count");  // back to its usual size
  }
  motion->Play(!needsThree ? "count" : open >= all ? "win" : open == all - 1 ? "near" : "count");
}

// ---- all things

Decimal JackpotPicks::WinAmount(const LineOutput& result) const {
  auto one = FoundIn(result);
  return one ? one->pays : 0;
}

Routine JackpotPicks::CoBefore(LineOutputPtr) { co_return; }

void JackpotPicks::ShowCounters(size_t open) {
  if (!found) return;
  for (JackpotCounter* one : screen->GetAllBelow<JackpotCounter>(Inactive::Include)) {
    one->Count(static_cast<int>(
        std::count_if(found->things.begin(),
                      found->things.begin() + static_cast<std::ptrdiff_t>(std::min(open, found->things.size())),
                      [&](const std::string& thing) { return Upper(thing) == one->Jackpot(); })));
  }
}

Routine JackpotPicks::CoPlay(LineOutputPtr result) {
  found = FoundIn(*result);
  if (!found) co_return;
  co_await CoBefore(result);
  View()->HideShadowAndTwins();
  PickScreen::Row row{.reveals = {}, .message = Format(Term(term), Upper(found->won)), .sound = "PU_Jackpot"};
  for (const std::string& thing : found->things) {
    const std::string own = picture + "_" + Lower(thing);
    const bool isDrawn = Picture::Exists(own);  // otherwise a plain picture gets the name as a text
    row.reveals.push_back({{isDrawn ? own : picture, isDrawn ? "" : Upper(thing)}, thing == found->won});
  }
  if (!question.empty()) {
    const bool areAlike = AreAlike(*found);
    if (!areAlike) row.question = question;
    for (auto* one : screen->GetAllBelow<JackpotCounter>(Inactive::Include)) one->NeedThree(areAlike);
  }
  screen->Revealed.Subscribe(this, &JackpotPicks::OnRevealed);
  ShowCounters(0);
  co_await screen->CoPlay(std::move(row));
  co_await CoTell(*found);
}

bool JackpotPicks::AreAlike(const Found& one) { return std::ranges::count(one.things, one.won) > 2; }

Routine JackpotPicks::CoTell(Found) { co_return; }

void JackpotPicks::Stop() {
  SpinFeature::Stop();
  screen->Close();
}

}  // namespace slots
