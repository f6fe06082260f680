// Settings that the sanitizers look for by name, so that a program behaves the same however it is started.

extern "C" {

/// GCC 12's sanitizer misreads the bounds of a loaded library's thread storage now and then, and crashes scanning it.
const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}

const char* __ubsan_default_options() {
    return "print_stacktrace=1";
}

/// The graphics, font and desktop libraries keep their caches until the process ends.
const char* __lsan_default_suppressions() {
    return "leak:_dri.so\nleak:libgallium\nleak:libEGL\nleak:libGLX\nleak:libLLVM\n"
           "leak:libfontconfig\nleak:libpango\nleak:librsvg\nleak:libglib\nleak:libdbus\n";
}

const char* __lsan_default_options() {
    return "print_suppressions=0";
}

#ifdef __SANITIZE_ADDRESS__
/// Libraries stay loaded: the caches of an unloaded driver would look like leaks that no suppression can name.
int dlclose(void*) {
    return 0;
}
#endif
}
