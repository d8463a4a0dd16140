/*
 * Plays tables of events against a listener and prints recorded calls so that a failed comparison
 * can be read. RecordingService turns what it is told into AnalyticsCall entries, which PlayTable
 * compares with one row at a time. The printers work on the same entries and call each other for
 * nested properties.
 */
#include "tests/analytics/ListenerTable.h"

#include "engine/text/Format.h"

namespace {

void Print(std::ostream& out, const EventProperties& properties);

// Suffixes tell apart values that look alike: 7 is int32, 7u uint32, 7ll int64 and 7ull uint64. A
// kind added to the property variant needs its own overload here, or it fails to compile or prints
// as another kind.
struct ValuePrinter {
  std::ostream& out;

  void operator()(std::monostate) const { out << "none"; }
  void operator()(bool value) const { out << (value ? "true" : "false"); }
  void operator()(int32_t value) const { out << value; }
  void operator()(uint32_t value) const { out << value << "u"; }
  void operator()(int64_t value) const { out << value << "ll"; }
  void operator()(uint64_t value) const { out << value << "ull"; }
  void operator()(float value) const { out << value << "f"; }
  // Forces a decimal point, so 20.0 prints as 20.0000 and can't be taken for an int. The flag is
  // reset because it would stick to the stream and change later floats.
  void operator()(double value) const { out << std::showpoint << value << std::noshowpoint; }
  void operator()(const std::string& value) const { out << '"' << value << '"'; }
  void operator()(const EnumProperty& value) const { out << value.name << "(" << value.value << ")"; }
  void operator()(const std::shared_ptr<const EventProperties>& value) const { Print(out, *value); }
};

void Print(std::ostream& out, const EventProperties& properties) {
  out << "{";
  const char* separator = "";
  for (const auto& [name, value] : properties) {
    out << separator << name << ": ";
    std::visit(ValuePrinter{out}, value);
    separator = ", ";
  }
  out << "}";
}

}  // namespace

// Googletest finds this by argument-dependent lookup, so it has to stay outside the unnamed
// namespace. A call prints like gifts/gift_send {gift_id: 7u}.
void PrintTo(const AnalyticsCall& call, std::ostream* out) {
  *out << call.what << " ";
  Print(*out, call.properties);
}

void RecordingService::SetUserPropertyOnce(std::string_view property, const EventProperty& value) {
  calls.push_back({"SetUserPropertyOnce", {{std::string(property), value}}});
}

void RecordingService::SetUserProperty(std::string_view property, const EventProperty& value) {
  calls.push_back({"SetUserProperty", {{std::string(property), value}}});
}

void RecordingService::AddUserProperty(std::string_view property, const EventProperty& value) {
  calls.push_back({"AddUserProperty", {{std::string(property), value}}});
}

void RecordingService::LogEvent(std::string_view eventTheme, std::string_view eventName,
                                const EventProperties& properties) {
  calls.push_back({std::string(eventTheme).append("/").append(eventName), properties});
}

void RecordingService::LogRevenue(std::string_view productId, int32_t quantity, double price,
                                  const EventProperties& properties) {
  calls.push_back({Compose("LogRevenue {0} {1} {2}", {productId, quantity, price}), properties});
}

void PlayTable(const Ref<AbstractAnalyticsListener>& listener, const std::vector<ListenerRow>& rows) {
  const auto bus = Make<EventBus>();
  const auto service = Make<RecordingService>();
  listener->SetEventBus(bus);
  listener->Init();
  listener->AddService(service);
  for (size_t i = 0; i < rows.size(); ++i) {
    // Rows are compared on their own calls, but the listener lives on, so its state carries over
    // from row to row.
    service->calls.clear();
    rows[i].raise(*bus);
    EXPECT_EQ(service->calls, rows[i].calls) << "row " << i;
  }

  listener->Dispose();
  // Drops the last row's calls, which would otherwise look like calls made after Dispose.
  service->calls.clear();
  for (const auto& row : rows) {
    row.raise(*bus);
  }
  EXPECT_TRUE(service->calls.empty()) << "a disposed listener still listens";
  bus->Dispose();
}
