set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)

option(SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

find_program(CCACHE ccache)
if(CCACHE)
  # Paths are told to the compiler relative to the build folder, so the cache also hits from another checkout.
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_MAXSIZE=20G
      CCACHE_DEPEND=1 CCACHE_INODECACHE=1 CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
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

# All flags stand here: those of a build type, or of a package, would disagree with the precompiled headers below.
set(shared_flags -fPIC -pthread)
add_compile_options(${shared_flags})
if(SANITIZE)
  set(own_flags -O0 -g1 -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
else()
  set(own_flags -O2 -g1)
  # What nobody defines is named by the linker, not by the program when a player comes to it. The sanitizers' own
  # functions are defined by the program only.
  add_link_options(LINKER:-z,defs)
  # Each call between libraries is bound at the start, which costs a millisecond, not when it first comes: a window that
  # opens for the first time makes thousands of them.
  add_link_options(LINKER:-z,now)
endif()

# precompiled(target FLAGS...): whatever links the target is compiled with the flags, and has read cmake/Headers.h before
# it begins. The compiler insists that both were compiled with the same flags.
function(precompiled target)
  set(output ${CMAKE_BINARY_DIR}/${target}.pch)
  # From the root folder and by standard input, so that the checkout's path isn't in the output and ccache hits from
  # other checkouts. CMake's own precompiled headers name it.
  add_custom_command(OUTPUT ${output}
    COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 ${shared_flags} -DGTEST_HAS_PTHREAD=1 ${ARGN} -fpch-instantiate-templates
            -Xclang -fno-pch-timestamp -MD -MT ${target}.pch -MF ${output}.d -o ${output}
            -x c++-header - < ${CMAKE_SOURCE_DIR}/cmake/Headers.h
    WORKING_DIRECTORY / DEPENDS ${CMAKE_SOURCE_DIR}/cmake/Headers.h DEPFILE ${output}.d
    COMMENT "Compiling other people's headers for ${target}"
    VERBATIM)
  add_custom_target(${target}_headers DEPENDS ${output})
  add_library(${target} INTERFACE)
  add_dependencies(${target} ${target}_headers)
  target_compile_options(${target} INTERFACE ${ARGN} -include-pch ${target}.pch
    "SHELL:-Xclang -fdepfile-entry=${target}.pch")
endfunction()

# What our own code is compiled with.
precompiled(own_code ${own_flags})
# Start and Stop are given names, so classes hide those of their base; typeid(*object) is meant to look at the object.
target_compile_options(own_code INTERFACE -Wall -Wextra -Werror -Wno-missing-field-initializers
                                          -Wno-overloaded-virtual -Wno-potentially-evaluated-expression)

# Generated code takes neither the warnings nor the sanitizers, and is compiled once for both builds.
precompiled(generated_code -O1 -g0 -w)

# For programs, in place of own_code.
add_library(own_program INTERFACE)
target_link_libraries(own_program INTERFACE own_code)
# Some compilers drop libraries that a program names but doesn't call, and with them the components in them.
target_link_options(own_program INTERFACE LINKER:--no-as-needed)
if(SANITIZE)
  target_sources(own_program INTERFACE ${CMAKE_SOURCE_DIR}/cmake/Sanitizers.cpp)
endif()
