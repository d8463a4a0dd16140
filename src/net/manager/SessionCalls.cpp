/*
 * Holds the one `SessionCalls` object, built at the first `Get`.
 */
#include "net/manager/SessionCalls.h"

SessionCalls& SessionCalls::Get() {
  static SessionCalls calls;
  return calls;
}
