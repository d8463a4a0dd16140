set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)

option(SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

find_program(CCACHE ccache)
if(CCACHE)
  # Paths are told to the compiler relative to the build folder, so the cache also hits from another checkout.
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_MAXSIZE=20G
      ${CCACHE})
endif()
# In messages and debuggers, files are named from the root of the checkout.
cmake_path(RELATIVE_PATH CMAKE_SOURCE_DIR BASE_DIRECTORY ${CMAKE_BINARY_DIR} OUTPUT_VARIABLE root)
add_compile_options(-ffile-prefix-map=${CMAKE_BINARY_DIR}=. -ffile-prefix-map=${root}/=
                    -ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)

# A library that changed inside needs no new link of all that use it.
set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# What our own code is compiled with; generated code takes neither the warnings nor the sanitizers.
add_library(own_code INTERFACE)
# GCC 12 sees overlapping copies in optimised std::string code where there are none.
target_compile_options(own_code INTERFACE -Wall -Wextra -Werror -Wno-missing-field-initializers -Wno-restrict)
if(SANITIZE)
  target_compile_options(own_code INTERFACE -fsanitize=address,undefined -fno-sanitize-recover=undefined
                                            -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()

# For programs, in place of own_code.
add_library(own_program INTERFACE)
target_link_libraries(own_program INTERFACE own_code)
# Some compilers drop libraries that a program names but doesn't call, and with them the components in them.
target_link_options(own_program INTERFACE LINKER:--no-as-needed)
if(SANITIZE)
  target_sources(own_program INTERFACE ${CMAKE_SOURCE_DIR}/cmake/Sanitizers.cpp)
endif()
