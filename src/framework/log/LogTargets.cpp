/*
 * Puts finished log lines into a file, into memory or onto the engine's console. The file target
 * moves the last run's file aside before it opens its own, and reads both back by path rather than
 * through its open stream. The memory target guards its text with a mutex.
 */
#include "framework/log/LogTargets.h"

#include <fstream>
#include <iterator>
#include <optional>

#include "engine/Log.h"

namespace {

void BackupPreviousFile(const std::filesystem::path& current, const std::filesystem::path& previous) {
  // Errors go into the code and are ignored, so a failed backup doesn't keep the new log from
  // being opened.
  std::error_code error;
  if (std::filesystem::exists(current, error)) {
    std::filesystem::rename(current, previous, error);
  }
}

void AddFile(std::vector<LogTargetContentVo>& content, const std::filesystem::path& path) {
  if (std::ifstream file(path, std::ios::binary); file) {
    content.push_back({path.filename().string(), std::string(std::istreambuf_iterator<char>(file), {})});
  }
}

}  // namespace

FileLogTarget::FileLogTarget(std::filesystem::path currentFile, std::filesystem::path previousFile)
    : _currentFilePath(std::move(currentFile)),
      _previousFilePath(std::move(previousFile)),
      _stream(nullptr, std::fclose) {
  // Must come before the opening, which empties the current file.
  BackupPreviousFile(_currentFilePath, _previousFilePath);
  _stream.reset(std::fopen(_currentFilePath.c_str(), "wbe"));
  if (!_stream) {
    Log::Warning("The log can't be written to " + _currentFilePath.string());
  }
}

void FileLogTarget::WriteString(LogTypes, std::string_view line) {
  if (_stream) {
    // Written by length, since a string_view need not end with a zero.
    std::fwrite(line.data(), 1, line.size(), _stream.get());
    std::fputc('\n', _stream.get());
    // Hands the line to the system at once, which also lets GetContent find it through a stream of
    // its own.
    std::fflush(_stream.get());
  }
}

std::vector<LogTargetContentVo> FileLogTarget::GetContent() const {
  std::vector<LogTargetContentVo> content;
  AddFile(content, _currentFilePath);
  AddFile(content, _previousFilePath);
  return content;
}

void MemLogTarget::WriteString(LogTypes, std::string_view line) {
  const std::lock_guard lock(_mutex);
  _text.append(line) += '\n';
}

std::vector<LogTargetContentVo> MemLogTarget::GetContent() const {
  const std::lock_guard lock(_mutex);
  return {{"MemLogTarget", _text}};
}

void GameEngineConsoleLogTarget::WriteString(LogTypes type, std::string_view line) {
  if (!_enabled) {
    return;
  }
  switch (type) {
    case LogTypes::Info:
      return Log::Info(line);
    case LogTypes::Warning:
      return Log::Warning(line);
    case LogTypes::Error:
      return Log::Error(line);
    // A combined mask such as Info | Error, 5, matches no case and is dropped.
    default:
      return;
  }
}
