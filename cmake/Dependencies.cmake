# The libraries we stand on. scripts/packages.txt names the Debian packages that hold them.

find_package(Threads REQUIRED)
find_package(fmt REQUIRED)
find_package(Boost REQUIRED CONFIG)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

find_package(PkgConfig REQUIRED)
pkg_check_modules(Media REQUIRED IMPORTED_TARGET sdl2 SDL2_image SDL2_ttf SDL2_mixer glesv2)
# Its feature macros are the compiler's defaults anyway, and would keep the precompiled header from being used.
set_property(TARGET PkgConfig::Media PROPERTY INTERFACE_COMPILE_OPTIONS "")
pkg_check_modules(Xml REQUIRED IMPORTED_TARGET pugixml zlib)
pkg_check_modules(Sqlite REQUIRED IMPORTED_TARGET sqlite3)
pkg_check_modules(Bridge REQUIRED IMPORTED_TARGET libcurl libzip libsodium)
# The newer headers of cpp-httplib call OpenSSL themselves.
pkg_check_modules(Serving REQUIRED IMPORTED_TARGET cpp-httplib openssl libzip libsodium)
pkg_check_modules(Baking REQUIRED IMPORTED_TARGET librsvg-2.0 cairo fontconfig libsodium)

find_library(LAME_LIBRARY mp3lame REQUIRED)
add_library(Lame::Lame UNKNOWN IMPORTED)
set_target_properties(Lame::Lame PROPERTIES IMPORTED_LOCATION ${LAME_LIBRARY})

# Stack traces name files and lines with libbacktrace, which only Debian's family ships with its compiler.
# Elsewhere they name the functions that the program exports.
add_library(StackTraces INTERFACE)
target_link_libraries(StackTraces INTERFACE Boost::headers ${CMAKE_DL_LIBS})
include(CheckCXXSourceCompiles)
set(CMAKE_REQUIRED_LIBRARIES backtrace)
check_cxx_source_compiles("
  #include <backtrace.h>
  int main() { return backtrace_create_state(nullptr, 0, nullptr, nullptr) == nullptr; }" HAS_LIBBACKTRACE)
unset(CMAKE_REQUIRED_LIBRARIES)
if(HAS_LIBBACKTRACE)
  target_compile_definitions(StackTraces INTERFACE BOOST_STACKTRACE_USE_BACKTRACE)
  target_link_libraries(StackTraces INTERFACE backtrace)
else()
  set(CMAKE_ENABLE_EXPORTS ON)
endif()
