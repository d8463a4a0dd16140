/*
 * Builds the client's one logger on first use and hands out what it has stored. The file target
 * takes all log types, the console just info, warnings and errors.
 */
#include "framework/Debug.h"

#include "engine/io/Files.h"

namespace {

constexpr const char* CURRENT_LOG_FILE_NAME = "log.txt";
constexpr const char* PREVIOUS_LOG_FILE_NAME = "log-previous.txt";

ZukLogger* MakeLogger() {
  auto* logger = new ZukLogger;
  // Without Files the logger gets no file target, and none is added later, because MakeLogger runs
  // only once.
  if (Files::IsThere()) {
    const Files& files = Files::Get();
    logger->AddLogTarget(std::make_shared<FileLogTarget>(files.PathOf(CURRENT_LOG_FILE_NAME),
                                                         files.PathOf(PREVIOUS_LOG_FILE_NAME)),
                         LogTypes::All);
  }
  logger->AddLogTarget(std::make_shared<GameEngineConsoleLogTarget>(),
                       LogTypes::Info | LogTypes::Warning | LogTypes::Error);
  return logger;
}

}  // namespace

ZukLogger& Debug::Logger() {
  // Never destroyed: what ends last may still log.
  static ZukLogger* logger = MakeLogger();
  return *logger;
}

void Debug::LogException(const std::exception& exception) {
  LogError(std::string("Exception: ") + exception.what());
}

std::vector<LogTargetContentVo> Debug::GetContent() {
  auto content = Logger().GetContent();
  // Feedback is promised at least one entry, so an empty result gets a placeholder.
  if (content.empty()) {
    content.push_back({"Stub.txt", "//stub"});
  }
  return content;
}
