/*
 * Picks the tour to show from a list by comparing status words, and hands out pointers into the
 * caller's list, which must outlive them.
 */
#include "models/jackpot/JackpotTourHelper.h"

namespace models {

const Component::Known<JackpotTourHelper> known;

const JackpotTourStatus* JackpotTourHelper::GetCurrentTour(const std::vector<JackpotTourStatus>& tours) const {
  for (const JackpotTourStatus& tour : tours)
    if (tour.status != finishedTourStatus && tour.status != notActiveTourStatus) return &tour;
  // Reached when no tour runs; tours that haven't begun are never chosen, so a list of only those
  // gives null.
  return GetLastFinishedTour(tours);
}

const JackpotTourStatus* JackpotTourHelper::GetLastFinishedTour(const std::vector<JackpotTourStatus>& tours) const {
  auto isFinished = [&](const auto& tour) { return tour.status == finishedTourStatus; };
  // Searches from the back: with tours 1 and 2 finished and 3 not active, the result is 2. The
  // list must be in order of time for this to be the latest.
  auto found = std::find_if(tours.rbegin(), tours.rend(), isFinished);
  return found == tours.rend() ? nullptr : &*found;
}

}  // namespace models
