#pragma once

#include "tests/gallery/WorkshopWindow.h"
#include "tests/net/ScriptedConnection.h"

namespace samples {

/// The workshop's window, on a line without a server: whoever opens it answers.
class OpenWorkshop {
 public:
  OpenWorkshop();
  ~OpenWorkshop() { window->Close(WindowCloseReason::outside); }

  struct Made {
    uint32_t quantity;
    uint32_t secondsLeft;
  };
  /// Answers the latest request with these.
  template <class Message>
  void Answer(const std::vector<Made>& crafts, int errorCode = 0) {
    line->Answer<Message>([&](auto& answer) {
      if constexpr (requires { answer.set_error_code(errorCode); }) {
        answer.set_error_code(errorCode);
      }
      for (const Made& made : crafts) {
        auto& slot = *answer.add_slots();
        slot.set_slot_id(static_cast<uint32_t>(answer.slots_size()));
        slot.set_quantity(made.quantity);
        slot.set_craft_time_remain(made.secondsLeft * 1000ull + 500);
      }
    });
  }

  const Ref<ScriptedConnection> line = Make<ScriptedConnection>();
  ServiceFactory factory{line, Make<AppScope>()};
  Ref<WorkshopWindow> window;
};

}  // namespace samples
