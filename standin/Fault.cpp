/*
 * Turns a reply into the spoiled one that a fault describes, and reads such faults from JSON.
 */
#include "standin/Fault.h"

#include "standin/Gateway.h"

namespace standin {

Reply Fault::Spoil(Reply reply) const {
  // Later settings win over earlier ones: a word with status 503 keeps the refusal's body but goes
  // out as 503. The padding comes after both, because it measures the final body; a longer body is
  // never cut.
  if (!word.empty()) reply = Refuse(Refusal(400, word));
  if (!body.empty()) reply.body = body;
  if (status) reply.status = status;
  if (bytes > reply.body.size()) reply.body.append(bytes - reply.body.size(), ' ');  // blanks after JSON are still JSON
  reply.delay = delay;
  reply.sent = line;
  return reply;
}

Fault Fault::Read(const engine::Json& json) {
  std::string line = json["line"].Text();
  // What is absent keeps its harmless value: any route, once, and an answer sent whole, undelayed
  // and with its own status and body.
  return {.route = json["route"].Text("*"),
          .times = int(json["times"].Int(1)),
          .word = json["word"].Text(),
          .status = int(json["status"].Int()),
          .body = json["body"].IsObject() ? json["body"].Write() : json["body"].Text(),
          .delay = std::chrono::milliseconds(json["delay"].Int()),
          .line = line == "cut"       ? Reply::Sent::Cut
                  : line == "silence" ? Reply::Sent::Silence
                  : line == "dropped" ? Reply::Sent::Dropped
                                      : Reply::Sent::Whole,
          .bytes = size_t(json["bytes"].Int()),
          .lost = json["lost"].Bool()};
}

}  // namespace standin
