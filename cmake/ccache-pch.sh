#!/bin/sh
# Compiler launcher: ccache where it is installed, set up so that checkouts beside each other share what they compile.
command -v ccache >/dev/null || exec "$@"
export CCACHE_BASEDIR="$(cd "$(dirname "$0")/../.." && pwd)" CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 \
  CCACHE_SLOPPINESS=pch_defines,time_macros
ccache "$@" || exit $?

# g++ writes a different precompiled header each time, so ccache goes by a checksum of the headers it was made from. The
# first of them only names the others, with this checkout's path.
for a; do
  case $a in
    *.gch) sed 's/^[^:]*://; s/\\$//' "$a.d" | xargs -n 1 | grep -v '/cmake_pch.hxx$' | xargs cat | sha256sum >"$a.sum" ;;
  esac
done
