/*
 * Parses protobuf's text format into a message and turns the first error into an exception that
 * names its place.
 */
#include "practice/server/ReadText.h"

#include <fmt/format.h>
#include <google/protobuf/io/tokenizer.h>
#include <google/protobuf/text_format.h>

#include <stdexcept>

namespace practice {
namespace {

class ThrowingCollector final : public google::protobuf::io::ErrorCollector {
 public:
  explicit ThrowingCollector(const std::string& source) : _source(source) {}
  // The parser counts from 0 and people from 1, so a fault at the very start reads as
  // `source:1:1`.
  void AddError(int line, int column, const std::string& message) override {
    throw std::runtime_error(fmt::format("{}:{}:{}: {}", _source, line + 1, column + 1, message));
  }

 private:
  const std::string& _source;
};

}  // namespace

void ReadText(const std::string& text, const std::string& source, google::protobuf::Message& message) {
  ThrowingCollector errors(source);
  google::protobuf::TextFormat::Parser parser;
  parser.RecordErrorsTo(&errors);
  // The result needs no check, as errors leave through the collector's exception. What was merged
  // before one stays in the message.
  parser.MergeFromString(text, &message);
}

}  // namespace practice
