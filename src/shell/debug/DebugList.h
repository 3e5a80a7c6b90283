#pragma once
#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/Layers.h"

namespace shell {

// A line of the testers' panel. Its value is read again after each change.
struct DebugOption {
  const char* row;  // its template below assets/features/developer
  std::string label;
  std::function<std::string()> read;
  std::function<void(const std::string&)> write;  // gets the text that was written, "true", or the next choice
  std::vector<std::string> choices = {};
  bool closes = false;  // whether the panel closes, as it would cover the effect
};

// All lines of the panel, in groups. Empty groups aren't shown.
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

// Implemented by components that add lines to the panel: those on the panel's own object, and any in the open game.
// They appear in the order of the template.
class IDebugOptions {
 public:
  virtual ~IDebugOptions() = default;
  virtual void Offer(DebugList& list) = 0;
};

std::string WriteNumber(float number);                   // with a point, whatever the phone's language
std::optional<float> ReadNumber(std::string_view text);  // the whole text, also with a comma

}  // namespace shell
