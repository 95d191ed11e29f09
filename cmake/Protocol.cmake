# The schema files become C++ at build time: protoc with our plug-in writes protocol/messages/*.h and *.cpp, which
# join the library of the area.

find_package(Protobuf REQUIRED)

set(SCHEMA_FOLDER ${CMAKE_SOURCE_DIR}/src/protocol/schema)
set(GENERATED_FOLDER ${CMAKE_BINARY_DIR}/generated)
file(GLOB SCHEMA_FILES CONFIGURE_DEPENDS ${SCHEMA_FOLDER}/*.proto)

add_executable(schema_generator src/protocol/generator/main.cpp)
target_link_libraries(schema_generator protobuf::libprotoc protobuf::libprotobuf crypto fmt)

set(generated ${GENERATED_FOLDER}/protocol/messages/Forward.h ${GENERATED_FOLDER}/protocol/messages/Registry.cpp)
foreach(schema ${SCHEMA_FILES})
  cmake_path(GET schema STEM name)
  if(NOT name STREQUAL Options)  # only options of the other files
    list(APPEND generated
      ${GENERATED_FOLDER}/protocol/messages/${name}.h ${GENERATED_FOLDER}/protocol/messages/${name}.cpp)
  endif()
endforeach()
set(generating ${SCHEMA_FILES})
list(FILTER generating EXCLUDE REGEX "/Options\\.proto$")
file(MAKE_DIRECTORY ${GENERATED_FOLDER})
add_custom_command(OUTPUT ${generated}
  COMMAND protobuf::protoc --plugin=protoc-gen-bowsprit=$<TARGET_FILE:schema_generator>
    --bowsprit_out=${GENERATED_FOLDER} -I ${SCHEMA_FOLDER} ${generating}
  DEPENDS schema_generator ${SCHEMA_FILES}
  COMMENT "Writing the message classes" VERBATIM)
# Without a target of its own the command, and all that includes a message, would wait until the engine is linked.
add_custom_target(message_classes DEPENDS ${generated})
add_dependencies(${BOWSPRIT_LIBRARY} message_classes)

if(BOWSPRIT_SANITIZE)  # constructors and tables only: checking them as well takes minutes and finds nothing
  set_source_files_properties(${generated} PROPERTIES COMPILE_OPTIONS -fno-sanitize=all SKIP_PRECOMPILE_HEADERS ON)
endif()

target_sources(${BOWSPRIT_LIBRARY} PRIVATE ${generated})
target_include_directories(${BOWSPRIT_LIBRARY} PUBLIC ${GENERATED_FOLDER})

# Shows captured messages as text; what it builds from a text, it shows as the same text.
bowsprit_program(message src/tools/message/main.cpp)
add_test(NAME Message.ShowsWhatItBuilt WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}/tests/protocol
  COMMAND sh -c "\"$0\" build < frame.txt | \"$0\" print | diff frame.txt -" $<TARGET_FILE:message>)

# The official library is the judge of our bytes.
target_link_libraries(protocol_tests protobuf::libprotobuf)

# The benchmark measures against the official library's own classes, made from the same schema in another package.
set(OFFICIAL_FOLDER ${CMAKE_BINARY_DIR}/official)
set(official "")
set(official_schemas "")
foreach(name Options Records Session WorldMap)
  list(APPEND official ${OFFICIAL_FOLDER}/${name}.pb.cc)
  list(APPEND official_schemas ${name}.proto)
endforeach()
file(MAKE_DIRECTORY ${OFFICIAL_FOLDER})
list(TRANSFORM official_schemas PREPEND ${OFFICIAL_FOLDER}/ OUTPUT_VARIABLE official_copies)
add_custom_command(OUTPUT ${official}
  COMMAND cp ${official_schemas} ${OFFICIAL_FOLDER}
  COMMAND sed -i s/ProtocolDefine/Official/g ${official_copies}
  COMMAND protobuf::protoc --cpp_out=${OFFICIAL_FOLDER} -I ${OFFICIAL_FOLDER} ${official_schemas}
  WORKING_DIRECTORY ${SCHEMA_FOLDER}
  DEPENDS ${SCHEMA_FILES}
  COMMENT "Writing the official message classes" VERBATIM)
target_sources(protocol_benchmarks PRIVATE ${official})
target_include_directories(protocol_benchmarks PRIVATE ${OFFICIAL_FOLDER})
target_link_libraries(protocol_benchmarks protobuf::libprotobuf)

# The codec asks one field after the other for its kind; comparisons are guessed better than jumps through a table.
set_source_files_properties(src/protocol/codec/Decoder.cpp src/protocol/codec/Encoder.cpp
  PROPERTIES COMPILE_OPTIONS -fno-jump-tables)

# The fuzzer needs clang: see the preset "fuzz". It builds only what it tests.
if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
  file(GLOB codec CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/protocol/codec/*.cpp)
  add_executable(protocol_fuzzer fuzzers/protocol/DecoderFuzzer.cpp src/engine/ui/Utf8.cpp ${codec} ${generated})
  target_include_directories(protocol_fuzzer PRIVATE ${GENERATED_FOLDER})
  target_link_libraries(protocol_fuzzer fmt)
  target_link_options(protocol_fuzzer PRIVATE -fsanitize=fuzzer)
  add_custom_target(fuzzers DEPENDS protocol_fuzzer)
endif()
