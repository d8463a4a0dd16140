#pragma once

#include <cstdint>
#include <span>
#include <string_view>

/// What a refusal means and tells the player. One catalogue knows the codes of one kind of request.
///
/// This one knows none and takes any: it stands at the end of every chain and logs what nobody expected.
class ExpectedDefaultError {
 public:
  ExpectedDefaultError() = default;
  ExpectedDefaultError(const ExpectedDefaultError&) = delete;
  virtual ~ExpectedDefaultError() = default;

  /// True if the code was dealt with; else the next catalogue tries it.
  virtual bool Handle(int32_t errorCode) const;
};

/// How one code is shown.
struct ExpectedError {
  int32_t Code;
  /// Of the text.
  std::string_view Key;
  void (*Show)(std::string_view key);
};

/// A catalogue that is a table.
class TabledErrors : public ExpectedDefaultError {
 public:
  bool Handle(int32_t errorCode) const override;

 protected:
  /// What becomes of a code that the table lacks.
  enum class Otherwise { PASSES_ON, IS_LOGGED };

  /// The table must live on.
  explicit TabledErrors(std::span<const ExpectedError> table, Otherwise otherwise = Otherwise::PASSES_ON)
      : _table(table), _otherwise(otherwise) {}

 private:
  const std::span<const ExpectedError> _table;
  const Otherwise _otherwise;
};

namespace ExpectedErrorsHandler {

/// For every answer of the server that carries a code: true if it is a refusal, which the catalogues have
/// dealt with then. They try it in their order.
///
///     if (HandleErrorChain(answer.error_code(), ExpectedBillingErrors(),
///     ExpectedCreateClanErrors(cooldown))) {
///       return;
///     }
template <class... Catalogues>
bool HandleErrorChain(int32_t errorCode, const Catalogues&... catalogues) {
  return errorCode < 0 && ((catalogues.Handle(errorCode) || ...) || ExpectedDefaultError().Handle(errorCode));
}

}  // namespace ExpectedErrorsHandler
