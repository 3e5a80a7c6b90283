#pragma once
#include <chrono>
#include <string>

#include "engine/data/Json.h"
#include "standin/HttpServer.h"

namespace standin {

// What goes wrong with the next requests of a route. Texts and delays can be combined.
struct Fault {
  std::string route = "*";  // "POST /api/v2/brellow/play"; a "*" stands for one part of the path
  int times = 1;            // below 0: until Heal
  std::string word;         // refused with this error word and status 400, or the one given
  int status = 0;
  std::string body;                       // sent as it is, JSON or not
  std::chrono::milliseconds delay{0};     // of the answer
  Reply::Sent line = Reply::Sent::Whole;  // half an answer, none at all, or the connection breaks at once
  size_t bytes = 0;                       // the answer is padded to this size
  bool lost = false;                      // the casino does what was asked although its answer is replaced

  // Whether the request is carried out. A word, status or body stands for an answer that never did anything.
  bool Acts() const { return lost || (word.empty() && status == 0 && body.empty()); }
  Reply Spoil(Reply reply) const;

  static Fault Read(const engine::Json& json);  // the same names; "line": "cut", "silence" or "dropped"; delay in ms
};

}  // namespace standin
