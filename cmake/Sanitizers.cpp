// Settings that the sanitizers' run-time reads from each program, however it is started.

extern "C" {

const char* __asan_default_options();
const char* __lsan_default_suppressions();
const char* __lsan_default_options();
const char* __ubsan_default_options();
int dlclose(void*) noexcept;

// What other people's libraries keep until the process ends. Nothing of ours belongs here.
const char* __lsan_default_suppressions() {
  return "leak:libfontconfig.so\n"
         "leak:libpango\n"
         "leak:_dri.so\n"
         "leak:libEGL\n"
         "leak:libGL\n"
         "leak:libLLVM\n";
}

// The sanitizer guesses where libraries keep their thread-local variables, by the ways of older C libraries.
// Today the guess is wrong whenever such a block happens to begin a page, and the leak check crashes on it.
// These blocks are on the heap now, where the check finds them without a guess.
const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

const char* __lsan_default_options() { return "print_suppressions=0"; }

const char* __ubsan_default_options() { return "print_stacktrace=1"; }

// Graphics drivers stay loaded: the leak check, which comes last, could not tell any more whose memory it
// found.
int dlclose(void*) noexcept { return 0; }
}
