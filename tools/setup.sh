# Read by the scripts of this project, from its root: installs what a computer lacks, or says what to install.

# need PACKAGE...: Debian packages.
need() {
    command -v dpkg-query >/dev/null || return 0
    local package missing=()
    for package in "$@"; do
        [ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    install_packages "${missing[@]}"
}

# Where they can't be installed, one clear sentence.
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

# What building and playing stand on: .NET, what it asks of the system, what the window and the sound are made with, and a
# virtual screen where there is no real one. "need_system server" does without all that is seen and heard. Libraries are looked for
# by themselves, and brought by packages that need them where their own ones change names.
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
    # Programs that were built look for .NET where the shell says, which can be an older one, and else only in the usual places.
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

# The store that several servers share is tried on a database of the tests' own. Where it can't be installed, those tests are skipped.
need_database() {
    [ -d /usr/lib/postgresql ] || [ "$(id -u)" != 0 ] || ! command -v apt-get >/dev/null || (install_packages postgresql) || true
}

# build CONFIGURATION PROJECT [FOLDER...]: only where something in these folders or in src is newer than what was built last.
build() {
    local configuration=$1 stamp="artifacts/built-$(basename "$2")-$1"
    shift
    [ -e "$stamp" ] && [ -z "$(find src "$@" Directory.* .editorconfig -newer "$stamp" -print -quit)" ] && return
    echo "Building ..." >&2
    local output begun
    begun=$(date +%s.%N)
    # A server and a game that are started together take turns. What the build leaves running doesn't get the lock (-o).
    output=$({ mkdir -p artifacts && flock -o artifacts/building dotnet build "$1" -c "$configuration" -v quiet -nologo; } 2>&1) || {
        echo "$output" >&2
        # Whoever was root for one start has left files in which nobody else can build.
        if [ -n "$(find . -user 0 ! -writable -print -quit 2>/dev/null)" ]; then
            echo "Files here belong to root. Please make them yours first: sudo chown -R $(id -un) $(printf %q "$PWD")" >&2
        # After an update another account of the same computer can come first.
        elif [ ! -O . ] && [ ! -w artifacts ]; then
            echo "Only $(stat -c %U .) can build here. Please start it once from that account; then all others can play, too." >&2
        fi
        exit 1
    }
    touch -d "@$begun" "$stamp"
}
