/*
 * Lists, opens, marks, counts and deletes the messages in a player's kept "inbox", working
 * directly on that list so that changes stay. Part cuts a message down to the fields that an
 * answer needs. New mail comes in here through the withdrawal callback, which leaves the storing
 * to house.Mail.
 */
#include "engine/base/Format.h"
#include "standin/House.h"

// The player's mailbox. His kept "inbox" holds each message whole, the newest first; the list shows a part of it. One
// that he opens is read.
namespace standin {
namespace {

// The pointer leads into the kept list, so TellOne can change the message through it; null if
// there is none.
Json* Find(Player& player, const std::string& id) {
  for (Json& one : player.kept.At("inbox").Items())
    if (one["inBoxId"].Text() == id) return &one;
  return nullptr;
}

// A field that the message lacks is left out of the answer, not sent as null.
Json Part(const Json& message, std::initializer_list<const char*> keys) {
  Json part = Json::Object();
  for (const char* key : keys)
    if (message.Has(key)) part.Set(key, message[key]);
  return part;
}

Json List(Visit& visit) {
  const Json& all = visit.player->kept["inbox"];
  // The index asked for counts from 1, and values below 1 are raised to it. With 30 messages,
  // index 21 and a size of 20 give the entries 20 to 29, a last index of 30 and no next page. An
  // index past the end gives an empty list.
  const size_t first = size_t(std::max(1LL, visit.body["intervalFirstIndex"].Int(1))) - 1,
               end = std::min(all.Size(), first + size_t(std::max(1LL, visit.body["pageSize"].Int(20))));
  Json messages = Json::List();
  for (size_t i = first; i < end; ++i)
    messages.Add(Part(all[i], {"inBoxId", "templateId", "category", "title", "description", "opened", "pinned",
                               "created", "audienceRange"}));
  return Json::Object({{"lastRecordIndex", end}, {"hasNext", end < all.Size()}, {"messages", messages}});
}

Json TellOne(Visit& visit) {
  Json* one = Find(*visit.player, visit.stars[0]);
  if (!one) throw Refusal(404, "INBOX_NOT_FOUND");
  one->Set("opened", true);
  Json data = Part(*one, {"audienceRange", "category", "title", "message", "imageUrl", "buttonText", "action", "target",
                          "buttonHidden"});
  return Part(*one, {"inBoxId", "templateId", "created"}).Set("data", data.Set("deletable", true));
}

// Those that it names, or all.
Json MarkAsRead(Visit& visit) {
  const auto& ids = visit.body["messageIds"].Items();
  // An empty list of ids means all here, while in Remove it means none, so a request without ids
  // can't empty the mailbox.
  for (Json& one : visit.player->kept.At("inbox").Items())
    if (ids.empty() || std::ranges::count(ids, one["inBoxId"])) one.Set("opened", true);
  return Json::Object();
}

Json Remove(Visit& visit) {
  const auto& ids = visit.body["messageIds"].Items();
  std::erase_if(visit.player->kept.At("inbox").Items(),
                [&](const Json& one) { return std::ranges::count(ids, one["inBoxId"]) > 0; });
  return Json::Object();
}

const bool open = House::Open([](House& house) {
  // Runs when a withdrawal is through. The sum is written in the market's own way, once for the
  // description and once inside the translated sentence, which is filled after translation.
  house.Withdrawn([&house](Player& player, Cents amount) {
    const std::string sum = house.market.Write(amount);
    const Json words = InLanguageOf(player, "{0} has been paid out. The list of your withdrawals says where it went.");
    house.Mail(player, Json::Object({{"category", "SYSTEM"},
                                     {"title", "Your withdrawal has arrived"},
                                     {"description", sum},
                                     {"message", engine::Format(words.Text(), sum)},
                                     {"buttonText", "To the list"},
                                     {"target", "WITHDRAWAL"}}));
  });
  house.Answer("POST /api/v2/notifications/inbox", List);
  house.Answer("POST /api/v2/notifications/inbox/open", MarkAsRead);
  house.Answer("DELETE /api/v2/notifications/inbox/delete", Remove);
  house.Answer("GET /api/v2/notifications/inbox/count", [](Visit& visit) {
    const auto& all = visit.player->kept["inbox"].Items();
    // A message counts as unread until "opened" is true, which TellOne and MarkAsRead set.
    return Json::Object({{"count", std::ranges::count_if(all, [](const Json& one) { return !one["opened"].Bool(); })}});
  });
  house.Answer("GET /api/v2/notifications/inbox/*", TellOne);
});

}  // namespace
}  // namespace standin
