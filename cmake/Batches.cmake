# Most of a small file's time goes into headers and templates that its neighbours need too, so the release preset
# compiles the sources of a folder several at a time. The price is one rule: a name in an anonymous namespace is unique
# in its folder. The check preset compiles every file alone, which finds a missing include, and its test `folders`
# parses every folder whole, which finds a clash wherever the borders of the batches happen to fall.

# More would build faster from cold, but slower after one file has changed.
set(SALIENT_BATCH_SIZE 8)

# salient_batches(RESULT DIRECTORY SIZE SOURCES...)
#
# Writes files that each include at most SIZE sources of one folder. Unlike CMake's own unity files they name no
# absolute path, so checkouts still share the compiler cache.
function(salient_batches result directory size)
  list(TRANSFORM ARGN REPLACE "/[^/]+$" "" OUTPUT_VARIABLE folders)
  list(REMOVE_DUPLICATES folders)
  set(batches)
  foreach(folder ${folders})
    set(includes ${ARGN})
    list(FILTER includes INCLUDE REGEX "^${folder}/[^/]+$")
    list(TRANSFORM includes REPLACE ".+" "#include \"\\0\"\n")
    list(LENGTH includes count)
    math(EXPR parts "(${count} + ${size} - 1) / ${size}")
    foreach(part RANGE 1 ${parts})
      math(EXPR first "${count} * (${part} - 1) / ${parts}")
      math(EXPR length "${count} * ${part} / ${parts} - ${first}")
      list(SUBLIST includes ${first} ${length} lines)
      string(CONCAT content ${lines})
      set(batch ${PROJECT_BINARY_DIR}/${directory}/${folder}-${part}.cpp)
      file(CONFIGURE OUTPUT ${batch} CONTENT "${content}")
      list(APPEND batches ${batch})
    endforeach()
  endforeach()
  set(${result} ${batches} PARENT_SCOPE)
endfunction()

add_custom_target(folders)

# salient_check_folders(LIBRARY SOURCES sources... [USES libraries...])
#
# Has the target `folders` parse each folder of the library as one file.
function(salient_check_folders library)
  cmake_parse_arguments(PARSE_ARGV 1 arg "" "" "SOURCES;USES")
  list(LENGTH arg_SOURCES all)
  salient_batches(wholes folders ${all} ${arg_SOURCES})
  add_library(${library}-folders OBJECT EXCLUDE_FROM_ALL ${wholes})
  target_compile_options(${library}-folders PRIVATE -fsyntax-only)
  target_link_libraries(${library}-folders PRIVATE ${library} ${arg_USES})
  target_precompile_headers(${library}-folders REUSE_FROM headers)
  add_dependencies(folders ${library}-folders)
endfunction()
