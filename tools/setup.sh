# Functions for the scripts of this project, which source this file from the project's folder. They install missing packages and build.

# need PACKAGE...: installs Debian packages.
need() {
    command -v dpkg-query >/dev/null || return 0
    local package missing=()
    for package in "$@"; do
        [ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    install_packages "${missing[@]}"
}

# Without root, prints what the user has to install.
install_packages() {
    [ $# -gt 0 ] || return 0
    if [ "$(id -u)" = 0 ]; then
        echo "Installing $* ..." >&2
        local log
        log=$(mktemp)
        if { apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "$@"; } >"$log" 2>&1; then
            rm "$log"
            return
        fi
        tail -n 5 "$log" >&2
    fi
    echo "Please install what is missing first: sudo apt-get install $*" >&2
    exit 1
}

# Requirements for building and playing: .NET and its libraries, the libraries for windows and sound, and a virtual screen if there is no real
# one. "need_system server" leaves out windows and sound. Each line has a library and the package that installs it. If the library's own package
# has different names in different releases, it is a package that depends on it.
dotnet_libraries="libicuuc.so icu-devtools
libssl.so openssl"
window_libraries="libGL.so.1 libgl1
libXrandr.so.2 libxrandr2
libXinerama.so.1 libxinerama1
libXcursor.so.1 libxcursor1
libXi.so.6 libxi6
libasound.so.2 libasound2-dev"
need_system() {
    if ! command -v dotnet >/dev/null; then
        echo "Please install the .NET SDK 10 first: https://dotnet.microsoft.com/download" >&2
        exit 1
    fi
    # Built programs look for .NET in DOTNET_ROOT, which may be an older version, and otherwise only in the default folders.
    local home
    home=$(dirname "$(readlink -f "$(command -v dotnet)")")
    if [ -d "$home/host/fxr" ]; then
        unset "${!DOTNET_ROOT_@}"
        export DOTNET_ROOT="$home"
    fi

    command -v apt-get >/dev/null || return 0
    local libraries missing=() needed=$dotnet_libraries
    [ "${1:-}" = server ] || needed+=$'\n'$window_libraries
    libraries=$(PATH=$PATH:/sbin ldconfig -p)
    while read -r library package; do
        [[ $libraries = *"$library"* ]] || missing+=("$package")
    done <<<"$needed"
    [ -e /etc/ssl/certs/ca-certificates.crt ] || missing+=(ca-certificates)
    [ "${1:-}" = server ] || [ -n "${DISPLAY:-}" ] || command -v Xvfb >/dev/null || missing+=(xvfb)
    install_packages "${missing[@]}"
}

# The tests of the shared database start their own PostgreSQL. If it can't be installed, they are skipped.
need_database() {
    [ -d /usr/lib/postgresql ] || [ "$(id -u)" != 0 ] || ! command -v apt-get >/dev/null || (install_packages postgresql) || true
}

# build CONFIGURATION PROJECT [FOLDER...]: builds a project if any file in these folders or in src has changed since the last build.
build() {
    local configuration=$1 stamp="artifacts/built-$(basename "$2")-$1"
    shift
    [ -e "$stamp" ] && [ -z "$(find src "$@" Directory.* .editorconfig -newer "$stamp" -print -quit)" ] && return
    echo "Building ..." >&2
    local output begun
    begun=$(date +%s.%N)
    # The lock prevents two builds at the same time. With -o, processes that outlive the build don't keep it.
    output=$({ mkdir -p artifacts && flock -o artifacts/building dotnet build "$1" -c "$configuration" -v quiet -nologo; } 2>&1) || {
        echo "$output" >&2
        # A build as root leaves files that other users can't overwrite.
        if [ -n "$(find . -user 0 ! -writable -print -quit 2>/dev/null)" ]; then
            echo "Files here belong to root. Please make them yours first: sudo chown -R $(id -un) $(printf %q "$PWD")" >&2
        # After an update, another account of this computer may be the first to start the game.
        elif [ ! -O . ] && [ ! -w artifacts ]; then
            echo "Only $(stat -c %U .) can build here. Please start it once from that account; then all others can play, too." >&2
        fi
        exit 1
    }
    touch -d "@$begun" "$stamp"
    # A file that was edited during the build may be missing in the result, and yet be older. Make it newer, so that the next build includes it.
    find src "$@" Directory.* .editorconfig -newer "$stamp" -type f -exec touch {} +
}
