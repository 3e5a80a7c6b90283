#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/events/ActionButtonEvent.h"
#include "core/events/ProgressEventData.h"
#include "core/names/Country.h"
#include "features/tutorials/Tutorials.h"
#include "services/analytics/GameLocationEventData.h"

namespace features::tutorials {

NAMED_ENUM(TutorialEventType, None = 0, Login = 1, Logout = 2, Location = 3, ProgressInt = 4, ProgressFloat = 5,
           FinishTutorial = 6, DemoUser = 7, LoserSequenceCount = 8, NoScroll = 9, ActionButton = 10, PiggyBank = 11)

// Something that happens, or that a tutorial waits for. Each kind reads one of the fields, the plain ones none.
struct TutorialEvent {
  TutorialEventType Type = field("event", TutorialEventType::None);
  std::string Text = field("text");
  std::optional<ProgressEventData> Progress = maybe("progress");
  std::optional<GameLocationEventData> Location = maybe("location");
  TutorialEventActionButtonType Button = field("button", TutorialEventActionButtonType::None);
  bool Passes = field("passes");  // it is over with the next value that doesn't do, or once he goes elsewhere

  bool IsFulfilledBy(const TutorialEvent& happened) const;
  bool IsEndedBy(const TutorialEvent& happened) const;  // then it has to happen anew
};

// A hint: what must have happened, what must not, and where the player has to be.
struct TutorialStaticData {
  std::string Id = field("id");
  std::string Target = field("target");  // a registered one, or the path of an object; none: it points at nothing
  std::string Beside = field("beside");  // the path of an object of which the words cover nothing; none: of the target
  std::string Term = field("term"), GuestTerm = field("guestTerm");  // what guests read; empty: the same
  std::optional<bool> ForGuests = maybe("guests");                   // true: for guests alone, false: for players alone
  std::string ActionTerm = field("actionTerm");                      // a button that leads to a page
  PageId ActionPage = field("actionPage");
  bool ChooseGame = field("chooseGame");  // the lobby shows its first games
  std::vector<std::string> RequireTutorials = field("after"), NotDisplayedTutorials = field("unless");
  std::vector<TutorialEvent> Events = field("events"), BlockEvents = field("blocks");
  std::vector<Country> NotDisplayInCountry = field("notIn");
  GameLocationEventData GameLocation = field("where");
};

struct TutorialsContainer {
  std::vector<TutorialStaticData> tutorials = field("tutorials");  // the first that is ready shows
};

// How far one has come.
class TutorialDynamicData {
 public:
  explicit TutorialDynamicData(const TutorialStaticData& data) : StaticData(data) { Reset(); }
  // Until it is its turn, what happens only counts if it makes the hint needless.
  void Publish(const TutorialEvent& happened, bool isItsTurn);
  bool CheckAllEventsToCompleted() const;
  bool IsBlocked() const;  // by what has happened
  void Reset();

  TutorialStaticData StaticData;
  bool IsEnded = false, WasShown = false;

 private:
  std::vector<bool> events, blocks;  // which have happened
};

}  // namespace features::tutorials
