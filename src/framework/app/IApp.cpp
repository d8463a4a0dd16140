/*
 * A raw pointer follows the application from its constructor to its destructor; outside that span
 * Instance throws.
 */
#include "framework/app/IApp.h"

namespace {
IApp* running = nullptr;
}

IApp::IApp() { running = this; }
IApp::~IApp() { running = nullptr; }

bool IApp::IsThere() { return running; }

IApp& IApp::Instance() {
  if (!running) {
    ThrowNullReference();
  }
  return *running;
}
