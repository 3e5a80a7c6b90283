/*
 * Asks the login service about once a second, on a thread of its own, whether the session is
 * locked, and keeps the latest answer in the atomic `isOn` for other threads to read. `Connect`
 * opens the bus connection, `IsLocked` puts one question. `Ask` repeats it until it is told to
 * stop or too many questions in a row stay unanswered.
 */
#include "engine/device/ScreenLock.h"

#include <gio/gio.h>

#include <condition_variable>
#include <memory>
#include <mutex>

#include "engine/base/GlibRef.h"

namespace engine {
namespace {

constexpr auto pause = std::chrono::seconds(1);
constexpr int patience = 5, timeout = 1000;  // questions without an answer; milliseconds

using Bus = GlibRef<GDBusConnection>;

// A connection of our own: GLib would end the program with the shared one.
Bus Connect(GCancellable* cancel) {
  std::unique_ptr<char, decltype(&g_free)> address(g_dbus_address_get_for_bus_sync(G_BUS_TYPE_SYSTEM, cancel, nullptr),
                                                   &g_free);
  constexpr auto flags = static_cast<GDBusConnectionFlags>(G_DBUS_CONNECTION_FLAGS_AUTHENTICATION_CLIENT |
                                                           G_DBUS_CONNECTION_FLAGS_MESSAGE_BUS_CONNECTION);
  return Bus(address ? g_dbus_connection_new_for_address_sync(address.get(), flags, nullptr, cancel, nullptr)
                     : nullptr);
}

std::optional<bool> IsLocked(GDBusConnection* bus, GCancellable* cancel) {
  GVariant* answer = g_dbus_connection_call_sync(
      bus, "org.freedesktop.login1", "/org/freedesktop/login1/session/auto", "org.freedesktop.DBus.Properties", "Get",
      g_variant_new("(ss)", "org.freedesktop.login1.Session", "LockedHint"), G_VARIANT_TYPE("(v)"),
      G_DBUS_CALL_FLAGS_NO_AUTO_START, timeout, cancel, nullptr);
  // No answer is not the same as "not locked": `Ask` counts the one and stores the other.
  if (!answer) return {};
  GVariant* hint = nullptr;
  g_variant_get(answer, "(v)", &hint);
  const bool isLocked = g_variant_is_of_type(hint, G_VARIANT_TYPE_BOOLEAN) && g_variant_get_boolean(hint);
  g_variant_unref(hint);
  g_variant_unref(answer);
  return isLocked;
}

}  // namespace

void ScreenLock::Ask(const std::stop_token& end) {
  const GlibRef<GCancellable> cancel(g_cancellable_new());
  // A stop request also cancels a call under way, so joining the thread needn't wait out its
  // timeout.
  const std::stop_callback hurry(end, [&] { g_cancellable_cancel(cancel.get()); });
  const Bus bus = Connect(cancel.get());
  std::mutex mutex;
  std::condition_variable_any woken;
  std::unique_lock lock(mutex);
  for (int unanswered = 0; bus && unanswered < patience && !end.stop_requested();) {
    const auto answer = IsLocked(bus.get(), cancel.get());
    // One answer resets the count; until the fifth failure in a row `isOn` keeps its last value.
    unanswered = answer ? 0 : unanswered + 1;
    if (answer) isOn = *answer;
    // The condition is never true, so this is a pause that a stop request cuts short.
    woken.wait_for(lock, end, pause, [] { return false; });
  }
  isOn = false;
}

}  // namespace engine
