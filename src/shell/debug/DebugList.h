#pragma once
#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/Layers.h"

namespace shell {

// One line of the panel for testers. What it shows is read anew whenever something was changed.
struct DebugOption {
  const char* row;  // its template below assets/features/developer
  std::string label;
  std::function<std::string()> read;
  std::function<void(const std::string&)> write;  // what was written, "true", or the next choice
  std::vector<std::string> choices = {};
  bool closes = false;  // the panel, which would cover what happens now
};

// What the panel offers right now, in groups. Groups without a line don't show.
class DebugList {
 public:
  struct Group {
    std::string title;
    std::vector<DebugOption> options;
  };

  void Begin(std::string title) { groups.push_back({std::move(title), {}}); }
  void Button(std::string label, std::function<void()> press, bool closes = false);
  void Switch(std::string label, std::function<bool()> read, std::function<void(bool)> write);
  void Field(std::string label, std::function<std::string()> read, std::function<void(const std::string&)> write);
  void Field(std::string label, std::string& text);
  void Secret(std::string label, std::function<std::string()> read, std::function<void(const std::string&)> write);
  void Number(std::string label, std::function<float()> read, std::function<void(float)> write);
  void Slider(std::string label, std::function<float()> read, std::function<void(float)> write);
  void Choice(std::string label, std::vector<std::string> choices, std::function<std::string()> read,
              std::function<void(const std::string&)> write);

  const std::vector<Group>& Groups() const { return groups; }

 private:
  void Add(DebugOption option) { groups.back().options.push_back(std::move(option)); }
  std::vector<Group> groups;
};

// A component beside the panel that has something to offer, or anywhere in the game on the screen. They come in the
// order in which the template lists them.
class IDebugOptions {
 public:
  virtual ~IDebugOptions() = default;
  virtual void Offer(DebugList& list) = 0;
};

std::string WriteNumber(float number);                   // with a point, whatever the phone's language
std::optional<float> ReadNumber(std::string_view text);  // the whole text, also with a comma

}  // namespace shell
