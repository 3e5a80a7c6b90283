#pragma once
#include <algorithm>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "shell/lists/RecycledList.h"

namespace shell {

// Entries that the casino gives page by page, shown in a RecycledList. The next page is asked for when the player comes
// near the end, one at a time; an entry that comes again replaces the old one; what fails can be tried again.
//   PagedList<Win> wins;
//   wins.Open(list, {
//       .ask = [this](const PagedList<Win>::Page& page) {
//         Send(Requests::Wins(page.number), [page](const ReqEvtArgs& answer) {
//           answer.IsSuccessResponse() ? page.Arrived(ReadWins(answer), hasMore) : page.Failed(); }); },
//       .show = [](Object& row, const Win& win) { row.Need<WinRow>()->Show(win); },
//       .id = [](const Win& win) { return win.id; }});
// Opening it again begins anew; answers that are still on their way no longer count.
template <class T> class PagedList : public Owner {
 public:
  // One request for entries. Copy it into the callback of the answer.
  struct Page {
    int number = 1;    // counted from 1
    int offset = 0;    // entries that stand there already
    int received = 0;  // that came before, with those that came twice or show nowhere
    // False: the list has begun anew or given up meanwhile, and takes no answer to this one.
    bool IsAwaited() const { return Waiting() != nullptr; }
    void Arrived(std::vector<T> entries, bool hasMore) const {
      if (PagedList* list = Waiting()) list->Take(std::move(entries), hasMore);
    }
    void Failed() const {
      if (PagedList* list = Waiting()) list->Fail();
    }

   private:
    friend class PagedList;
    PagedList* Waiting() const { return home && home->request == request ? home.Get() : nullptr; }
    Ref<PagedList> home;
    uint64_t request = 0;
  };
  struct Ways {
    std::function<void(const Page&)> ask;
    std::function<void(Object& row, const T& entry)> show;
    std::function<std::string(const T&)> id = {};  // nothing: each entry is a new one
    std::function<bool(const T&)> shows = {};      // nothing: all of them
    float limit = 30;                              // seconds until an answer counts as lost
    bool byHand = false;                           // a button asks for the next page
  };

  // How far the casino has told them.
  struct Progress {
    int page = 0, received = 0;    // the last one that came, and the entries of all
    int idle = 0;                  // so many pages in a row had nothing new
    std::set<std::string> hidden;  // those that show nowhere
    bool hasMore = true;
  };
  // What has come so far. `Open` shows it once more without asking for it.
  struct Kept {
    std::vector<T> entries;
    Progress progress;
  };
  Kept Keep() const { return {entries, progress}; }

  void Open(RecycledList* where, Ways wanted, const Kept& kept = {}) {
    if (list != where) {
      if (list) {
        list->NearEnd.Drop(this);
        list->WantsRetry.Drop(this);
      }
      list = where;
      list->NearEnd.Subscribe(this, [this] {
        if (!failed && !(ways.byHand && HasCome())) Ask();
      });
      list->WantsRetry.Subscribe(this, [this] { Ask(); });
    }
    ways = std::move(wanted);
    Restart(kept);
  }
  void Restart(const Kept& kept = {}) {  // from the first page, as when the filter changed
    entries = kept.entries;
    progress = kept.progress;
    request = 0;
    if (!list) return;
    list->Show(0, {});
    list->ScrollToTop();
    if (HasCome()) ShowAll();
    else Ask();
  }
  bool HasCome() const { return progress.page > 0; }  // whatever there is
  void Refresh() {                                    // an entry changed, is new or gone
    if (!list) return;
    if (!entries.empty()) list->DropNote(RecycledList::Note::Empty);
    else if (!progress.hasMore) list->ShowNote(RecycledList::Note::Empty);
    list->Show(entries.size(), [this](Object& row, int index) { ways.show(row, entries[index]); });
  }
  std::vector<T> entries;

 private:
  void Ask() {
    if (request || !progress.hasMore || !list || !ways.ask) return;
    failed = false;
    request = ++asked;
    Page wanted;
    wanted.number = progress.page + 1;
    wanted.offset = static_cast<int>(entries.size());
    wanted.received = progress.received;
    wanted.home = this;
    wanted.request = request;
    limit.Kill();
    limit = CallLater(this, ways.limit, [wanted] { wanted.Failed(); }, TweenClock::Real);
    list->ShowNote(RecycledList::Note::Loading);
    ways.ask(wanted);
  }
  void Take(std::vector<T> came, bool more) {
    End();
    ++progress.page;
    progress.received += static_cast<int>(came.size());
    bool bringsNews = false;
    for (T& entry : came) {
      auto same = ways.id ? std::find_if(entries.begin(), entries.end(),
                                         [&](const T& old) { return ways.id(old) == ways.id(entry); })
                          : entries.end();
      if (same != entries.end()) {
        *same = std::move(entry);
      } else if (ways.shows && !ways.shows(entry)) {
        bringsNews |= !ways.id || progress.hidden.insert(ways.id(entry)).second;
      } else {
        entries.push_back(std::move(entry));
        bringsNews = true;
      }
    }
    progress.idle = bringsNews ? 0 : progress.idle + 1;
    progress.hasMore = more && !came.empty() && progress.idle < 3;  // a casino that repeats itself isn't asked for ever
    ShowAll();
  }
  void ShowAll() {
    list->ShowNote(progress.hasMore && ways.byHand ? RecycledList::Note::More : RecycledList::Note::None);
    Refresh();
  }
  void Fail() {
    End();
    failed = true;
    list->ShowNote(RecycledList::Note::Failed);
  }
  void End() {
    request = 0;
    limit.Kill();
  }

  Ref<RecycledList> list;
  Ways ways;
  Tween limit;
  uint64_t request = 0, asked = 0;  // the one under way, and how many there were
  Progress progress;
  bool failed = false;
};

}  // namespace shell
