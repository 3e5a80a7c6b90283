#pragma once

namespace services {

void ReportVolume();  // to analytics: how loud the phone is, where that is known, and what the player has muted

}  // namespace services
