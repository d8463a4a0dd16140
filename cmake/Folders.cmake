# client_layers(variable): the folders of src/, lowest first.
function(client_layers variable)
  set_property(DIRECTORY ${CMAKE_SOURCE_DIR} APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS src/layers.txt)
  file(STRINGS ${CMAKE_SOURCE_DIR}/src/layers.txt lines REGEX "^[a-z]")
  string(REPLACE " " ";" folders "${lines}")
  set(${variable} ${folders} PARENT_SCOPE)
endfunction()

# client_folder(USES a b c): the sources of this folder, subfolders included, become the shared library named like
# the folder. Shared, so that a change relinks one folder only and components that register themselves are never
# dropped by the linker.
function(client_folder)
  cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
  get_filename_component(name ${CMAKE_CURRENT_SOURCE_DIR} NAME)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
  if(NOT sources)
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${ARG_USES})
    target_include_directories(${name} INTERFACE ${CMAKE_SOURCE_DIR}/src)
    return()
  endif()
  add_library(${name} SHARED ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${ARG_USES} PRIVATE own_code)
endfunction()

# client_tests(name USES a b): tests/<name>/*.cpp become the program <name>_tests. ctest runs it in slices side by side,
# which starts a program with many libraries a few times instead of once for each test.
function(client_tests name)
  cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${name}/*.cpp)
  if(NOT sources)
    return()
  endif()
  add_executable(${name}_tests ${sources})
  target_include_directories(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name}_tests PRIVATE ${ARG_USES} own_program GTest::gmock GTest::gtest_main)
  set(slices 4)
  foreach(slice RANGE 1 ${slices})
    math(EXPR index "${slice} - 1")
    add_test(NAME ${name}_${slice}_of_${slices}
      COMMAND ${CMAKE_SOURCE_DIR}/scripts/run_tests.sh $<TARGET_FILE:${name}_tests>
      WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    set_tests_properties(${name}_${slice}_of_${slices} PROPERTIES LABELS ${name} TIMEOUT 900
      ENVIRONMENT "GTEST_TOTAL_SHARDS=${slices};GTEST_SHARD_INDEX=${index}")
  endforeach()
endfunction()

# client_bench(name): bench/<name>/*.cpp become the program <name>_bench, built only when asked for.
function(client_bench name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${name}/*.cpp)
  if(NOT sources)
    return()
  endif()
  add_executable(${name}_bench EXCLUDE_FROM_ALL ${sources})
  target_link_libraries(${name}_bench PRIVATE ${name} own_program benchmark::benchmark_main)
  target_include_directories(${name}_bench PRIVATE ${CMAKE_SOURCE_DIR})
endfunction()
