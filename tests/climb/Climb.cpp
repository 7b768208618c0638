#include "tests/climb/Climb.h"

#include "engine/app/Shell.h"
#include "engine/base/Clock.h"
#include "engine/base/ErrorWatch.h"
#include "engine/base/Files.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/net/WWWMgr.h"
#include "server/Online.h"
#include "tests/climb/Behaviours.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <iostream>

namespace game::climb {
namespace {

namespace fs = std::filesystem;

/// The game seeds its random numbers with the time of its start, so the seed picks one of these days to begin on. They
/// end before 2038, when the saved game's time stamp overflows.
constexpr std::int64_t kFirstDay = 1768035600, kSecondsPerDay = 86400;
constexpr int kDays = 3650;
/// A process that runs for more real seconds is taken to hang.
constexpr unsigned kLongestProcess = 900;

bool WaitUntilFree(Climber& climber) {
    if (IsFreeToWalk(climber)) return false;
    climber.Frame();
    return true;
}

/// By priority.
constexpr bool (*kBehaviours[])(Climber&) = {
    WaitForInput,     //
    FollowGuide,      //
    ReadStory,        //
    GoOnAfterDeath,   //
    DismissWindow,    //
    AnswerEvent,      //
    SignIn,           //
    FightOn,          //
    WaitUntilFree,    //
    Eat,              //
    Heal,             //
    WearWhatIsBetter, //
    ClearOutBag,      //
    SpendTalents,     //
    RunErrandsInHall, //
    ExploreFloor,     //
};

/// A hand that never shields may lose one role after the other, so it gives up in time.
bool IsOver(Climber& climber) {
    constexpr double kPatienceWithoutShields = 2 * 3600;
    const bool givesUp = !climber.options.shields && climber.record.seconds > kPatienceWithoutShields;
    return (climber.record.reachedTop || givesUp) && IsFreeToWalk(climber);
}

void RequireAllDeeds(const Record& record) {
    for (int deed = 0; deed < kDeeds; ++deed)
        Require(record.deeds[deed], "the top is reached, and this has never worked: " + EnumName(Deed(deed)));
}

void PlayToTheTop(Climber& climber) {
    while (!IsOver(climber))
        if (std::ranges::none_of(kBehaviours, [&](auto behaviour) { return behaviour(climber); })) climber.Pass(1);
    if (climber.options.shields) RequireAllDeeds(climber.record);
}

/// Runs the game in this process. Returns false if the climb has failed.
bool StartGame(const Options& options, Record& record) {
    WWWMgr::timeoutSeconds = 60;
    ErrorWatch errors;
    const server::Online online;
    std::optional<Shell> shell;
    if (options.draws) shell.emplace(Display::Settings{.title = "climb", .offscreen = true}).GetDisplay().paused = true;
    World world;
    Shell::AddSystems(world);
    Tour tour(world, errors);
    tour.firstScene = "Launch";
    tour.pictures = options.folder / "climb";
    TourSteps::AddAll(tour);
    Climber climber(tour, options, record);
    try {
        Require(online.Problem().empty(), online.Problem());
        PlayToTheTop(climber);
        world.Quit();
        tour.Frame();
        return true;
    } catch (const std::exception& failure) {
        climber.Note(std::string("FAILED: ") + failure.what());
        climber.TakePicture("failed");
        return false;
    }
}

/// Also sets the real time back to 0. Fights round it to floats, so the age of the process would otherwise decide in
/// which frame a blow lands, and a seed would not repeat its climb.
void HoldClock(std::int64_t unixTime) {
    Clock::Hold(unixTime);
    Clock::Pass(-Clock::RealTime());
    Clock::Hold(unixTime);
}

/// Makes this process the same on every machine, and sends its output to the diary.
void PrepareProcess(const Options& options, const Record& record, const fs::path& data) {
    setenv("TZ", "UTC", 1);
    setenv("LC_ALL", "zh_CN.UTF-8", 1);
    // A climb must not sign in to the server that the developer plays on.
    for (const char* name : {"QUILLFEN_SCHEME", "QUILLFEN_HOST", "QUILLFEN_PORT", "QUILLFEN_CIPHER_KEY"})
        unsetenv(name);
    const int diary = open(options.Diary().c_str(), O_WRONLY | O_CREAT | O_APPEND, 0644);
    dup2(diary, STDOUT_FILENO);
    dup2(diary, STDERR_FILENO);
    HoldClock(kFirstDay + options.SeedModulo(kDays) * kSecondsPerDay + std::int64_t(record.seconds) + record.starts);
    Files::SetFolder(data);
    alarm(kLongestProcess);
}

/// Returns the status of the game's process as wait() gives it.
int RunGameProcess(const Options& options, Record& record, const fs::path& data) {
    ++record.starts;
    record.killedOnPurpose = false;
    std::cout.flush();
    const pid_t game = fork();
    if (game == 0) {
        PrepareProcess(options, record, data);
        std::exit(StartGame(options, record) ? 0 : 1);
    }
    int status = 1;
    waitpid(game, &status, 0);
    return status;
}

void ReportFailure(const Options& options, int status) {
    constexpr std::size_t kPrintedLines = 60;
    std::ifstream diary(options.Diary());
    std::vector<std::string> lines;
    for (std::string line; std::getline(diary, line);) lines.push_back(line);
    for (std::size_t i = lines.size() - std::min(lines.size(), kPrintedLines); i < lines.size(); ++i)
        std::cerr << "    " << lines[i] << "\n";
    const std::string ending = WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "as the lines above say";
    std::cerr << Format("The climb with seed {0} FAILED: {1}. Its whole diary is {2}", options.seed, ending,
                        options.Diary().string())
              << std::endl;
}

} // namespace

Record& NewSharedRecord() {
    void* memory = mmap(nullptr, sizeof(Record), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    Require(memory != MAP_FAILED, "there is no memory to share");
    return *new (memory) Record();
}

bool Climb(const Options& options, Record& record) {
    fs::create_directories(options.folder);
    fs::remove(options.Diary());
    std::string data = (fs::temp_directory_path() / "climb-XXXXXX").string();
    Require(mkdtemp(data.data()), "no folder can be made in " + fs::temp_directory_path().string());

    int status = 0;
    do status = RunGameProcess(options, record, data);
    while (record.killedOnPurpose);
    fs::remove_all(data);

    if (status != 0) ReportFailure(options, status);
    return status == 0;
}

} // namespace game::climb
