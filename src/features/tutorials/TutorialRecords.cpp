#include "features/tutorials/TutorialRecords.h"

#include "engine/base/Lists.h"

namespace features::tutorials {
namespace {

// The two kinds of "less" are told apart the other way round: the casino's tutorials were written so.
bool Matches(ProgressMatchType how, double value, double wanted) {
  switch (how) {
    case ProgressMatchType::GreatNotEqually:
      return value > wanted;
    case ProgressMatchType::Equally:
      return value == wanted;
    case ProgressMatchType::LessNotEqually:
      return value <= wanted;
    case ProgressMatchType::LessEqually:
      return value < wanted;
    default:
      return value >= wanted;
  }
}

void Mark(std::vector<bool>& marks, const std::vector<TutorialEvent>& wanted, const TutorialEvent& happened) {
  for (size_t i = 0; i < wanted.size(); ++i)
    if (!marks[i] || wanted[i].IsEndedBy(happened)) marks[i] = wanted[i].IsFulfilledBy(happened);
}

}  // namespace

bool TutorialEvent::IsFulfilledBy(const TutorialEvent& happened) const {
  if (Type != happened.Type) return false;
  switch (Type) {
    case TutorialEventType::Login:
    case TutorialEventType::Logout:
    case TutorialEventType::DemoUser:
    case TutorialEventType::PiggyBank:
      return true;
    case TutorialEventType::Location:
    case TutorialEventType::NoScroll:
      return Location && happened.Location && *Location == *happened.Location;
    case TutorialEventType::FinishTutorial:
      return Text == happened.Text;
    case TutorialEventType::ActionButton:
      return Button == happened.Button;
    case TutorialEventType::ProgressInt:
    case TutorialEventType::ProgressFloat: {
      if (!Progress || !happened.Progress || Progress->Type != happened.Progress->Type) return false;
      bool whole = Type == TutorialEventType::ProgressInt;
      auto value = [&](double number) { return whole ? std::trunc(number) : number; };
      return Matches(Progress->MatchType, value(happened.Progress->Progress), value(Progress->Progress));
    }
    default:
      return false;
  }
}

bool TutorialEvent::IsEndedBy(const TutorialEvent& happened) const {
  if (!Passes) return false;
  return happened.Type == TutorialEventType::Location ||
         (Progress && happened.Progress && Progress->Type == happened.Progress->Type);
}

void TutorialDynamicData::Publish(const TutorialEvent& happened, bool isItsTurn) {
  if (isItsTurn) Mark(events, StaticData.Events, happened);
  Mark(blocks, StaticData.BlockEvents, happened);
}

bool TutorialDynamicData::IsBlocked() const { return Contains(blocks, true); }
bool TutorialDynamicData::CheckAllEventsToCompleted() const { return !Contains(events, false) && !IsBlocked(); }

void TutorialDynamicData::Reset() {
  IsEnded = WasShown = false;
  events.assign(StaticData.Events.size(), false);
  blocks.assign(StaticData.BlockEvents.size(), false);
}

}  // namespace features::tutorials
