// Settings that the sanitizers' run-time reads from each program, however it is started.

extern "C" {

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

const char* __lsan_default_options() { return "print_suppressions=0"; }

const char* __ubsan_default_options() { return "print_stacktrace=1"; }

// Graphics drivers stay loaded: the leak check, which comes last, could not tell any more whose memory it found.
int dlclose(void*) noexcept { return 0; }
}
