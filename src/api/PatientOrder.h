#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "api/Asking.h"

namespace api {

struct Patience {
  // Whether this answer to the look-up shows that the casino has done it. Nothing: the answer doesn't say.
  std::function<std::optional<bool>(const ReqEvtArgs& now)> isDone;
  std::function<void()> isUnknown;  // tells the player that it isn't known yet whether it was done
};

// A busy casino may still carry out an order whose answer has got lost. This `Order` believes that it wasn't done only
// after half a minute of looking:
//
//   order.Send(request, answered, lookUp, found, shell::Patiently(isDone));
//
// Sign-out and restart don't wait for the end of this search. So whoever uses it keeps the order on the phone, too
// (services/popups/Unheard.h), and calls `Resume` when the client starts and when the player signs in.
class PatientOrder : public Order {
 public:
  explicit PatientOrder(const Owner* asker, std::vector<std::string_view> tellingKeys = {});
  // False: an earlier one is still open, and nothing was sent.
  bool Send(Request request, AnswerHandler answered, Request lookUp, AnswerHandler found, Patience patience);
  // The answer got lost, and the first look didn't show that it was done. The page is free again, and `lookUp` is asked
  // again for half a minute; then `found` hears how it ended.
  bool IsUnknown() const { return search != nullptr; }
  // The client has ended, or the player was signed out, before anybody knew what became of an order. Looks for it,
  // without a word until it is found or half a minute has passed. False: an order is open already.
  bool Resume(Request lookUp, AnswerHandler found, Patience patience);
  // Whether an earlier order is still open. If nobody knows yet what became of that one, the player is told so again.
  bool MustWait() const;
  // The casino has said in another way that it was done: the search ends, and `found` isn't called.
  void EndSearch();

 private:
  struct Search {
    Request lookUp;
    AnswerHandler found;
    Patience patience;
    bool isAnswered = false;  // the half minute begins with the first answer
  };
  void Look(float pause);
  void LookAgain(float pause);
  std::shared_ptr<Search> search;
};

}  // namespace api
