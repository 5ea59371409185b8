# Writes which commit is built into FOLDER/commit-hash, for testers to tell us.
execute_process(COMMAND git rev-parse HEAD WORKING_DIRECTORY ${CMAKE_CURRENT_LIST_DIR}
                OUTPUT_VARIABLE hash OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET RESULT_VARIABLE problem)
if(NOT problem)
  file(CONFIGURE OUTPUT ${FOLDER}/commit-hash CONTENT "${hash}")
endif()
