# Sourced by the scripts in the root folder. Installs what is missing on this machine, or prints a line that says what to install.

export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

# Prints only errors: the default logger would add a summary.
build() { compile build "$1"; }

compile() {
    echo "Building; the first time takes a minute." >&2
    dotnet "$@" -verbosity:quiet -tl:off -noConsoleLogger -logger:ConsoleLogger,Microsoft.Build
}

# Ahead-of-time compilation lets a program start half a second sooner. Its compiler has to be downloaded; without a network, it is skipped.
publish() {
    local ahead=true
    dotnet restore "$1" --use-current-runtime -p:PublishReadyToRun=true >/dev/null 2>&1 || ahead=false
    compile publish "$1" --use-current-runtime --no-self-contained -p:PublishReadyToRun=$ahead
}

# Publishes the game as players start it. Building takes seconds even without changes, so it is skipped when no file is newer.
game=artifacts/publish/Game/release/Game
publish_game() {
    [ -x "$game" ] && [ -z "$(find src content tools/ContentCompiler Directory.*.props -newer "$game" -type f -print -quit)" ] && return
    publish src/Game && touch "$game"
}

as_root() {
    if [ "$(id -u)" = 0 ]; then "$@"
    elif command -v sudo >/dev/null && sudo -n true 2>/dev/null; then sudo "$@"
    else return 1
    fi
}

install_debian() {
    command -v apt-get >/dev/null || return 1
    { as_root apt-get update -qq && as_root apt-get install -y -qq "$@"; } >&2
}

has_library() { [[ $(ldconfig -p 2>/dev/null || /sbin/ldconfig -p) == *"$1"* ]]; }

need_sdk() {
    [ -x "$HOME/.dotnet/dotnet" ] && PATH="$PATH:$HOME/.dotnet"
    if ! { command -v dotnet && dotnet --list-sdks | grep '^1[0-9]\.'; } >/dev/null && ! install_debian dotnet-sdk-10.0; then
        echo "The .NET SDK 10 is missing. Install it, for all users or into ~/.dotnet: https://dotnet.microsoft.com/download" >&2
        exit 1
    fi
    # The programs that it builds only look for it in the default locations.
    DOTNET_ROOT=$(dotnet --list-sdks | sed -n 's|.*\[\(.*\)/sdk\]$|\1|p' | tail -1)
    export PATH DOTNET_ROOT
}

# A virtual display, for the test that starts the game in its window.
need_screen() {
    [ "$(uname)" = Linux ] || return 0
    local missing=()
    command -v Xvfb >/dev/null || missing+=(xvfb)
    has_library libX11.so.6 || missing+=(libx11-6)
    has_library libXext.so.6 || missing+=(libxext6)
    need_packages ${missing[@]+"${missing[@]}"}
}

# Libraries that are loaded at run time. An SDK that was unpacked by hand comes without OpenSSL and ICU; the game's own libraries
# need OpenGL (Mesa if no driver is installed) and fontconfig.
need_libraries() {
    [ "$(uname)" = Linux ] || return 0
    local missing=()
    has_library libssl.so. && [ -n "$(ls /etc/ssl/certs 2>/dev/null)" ] || missing+=(ca-certificates) # depends on OpenSSL
    has_library libicuuc.so. || missing+=('^libicu[0-9]*$')                                           # the number depends on the release
    has_library libEGL.so.1 || missing+=(libegl1)
    has_library libGL.so.1 || missing+=(libgl1)
    has_library libfontconfig.so.1 || missing+=(libfontconfig1)
    compgen -G '/usr/lib*/*/dri/*_dri.so' >/dev/null || compgen -G '/usr/lib*/dri/*_dri.so' >/dev/null ||
        has_library libgallium || has_library libGLX_nvidia || missing+=(libgl1-mesa-dri)
    need_packages ${missing[@]+"${missing[@]}"}
}

need_packages() {
    [ $# = 0 ] && return
    install_debian "$@" && return
    echo "Missing: $*. On Debian and Ubuntu: sudo apt install $*" >&2
    exit 1
}
