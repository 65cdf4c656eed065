using System.Diagnostics;
using Tidecall.Game.Meta;
using Tidecall.Scripted;

namespace Tidecall.Bench;

/// <summary>
/// Kills a playing process a hundred times at random moments. Each next start must reach the sea without an error, with at
/// least the experience that the killed one had last shown.
/// </summary>
public sealed class KillSoakBenchmark : IBenchmark
{
    private const string FolderVariable = "TIDECALL_SOAK_FOLDER";

    private static readonly int Kills = Workload.Of(100);

    public string Name => "kills";

    public void Run()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is { } given)
        {
            PlayUntilKilled(given);
            return;
        }

        var (folder, random) = (Directory.CreateTempSubdirectory("tidecall-").FullName, new Random(1));
        var (shown, reachedSea, faults) = (0L, 0, new List<string>());
        for (var kill = 1; kill <= Kills; kill++)
        {
            // Every other one dies on its way to the sea, while caches and credentials are written.
            var lines = LinesOfOneLife(folder, atSea: kill % 2 == 0, random.Next(kill % 2 == 0 ? 400 : 2000));
            var experience = lines.Where(line => line.All(char.IsAsciiDigit)).Select(long.Parse).ToList();
            faults.AddRange(lines.Where(line => !line.All(char.IsAsciiDigit)).Select(line => $"kill {kill}: {line}"));
            if (experience.Count == 0)
                continue;
            if (experience[0] < shown)
                faults.Add($"kill {kill}: {shown} experience became {experience[0]}");
            (shown, reachedSea) = (experience[^1], reachedSea + 1);
        }

        Directory.Delete(folder, recursive: true);
        faults.ForEach(Console.WriteLine);
        Console.WriteLine($"{Kills} kills, {reachedSea} of them at sea; {faults.Count} faults; {shown} experience at the end");
    }

    private static void PlayUntilKilled(string folder)
    {
        // Each life begins later than the one before has ended, as the server's stored battle expects.
        var start = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        var lives = Path.Combine(folder, "lives");
        File.AppendAllText(lives, ".");
        var game = new TestGame(folder, start.AddDays(new FileInfo(lives).Length));
        game.Logged += line =>
        {
            if (line.IsProblem)
                Console.WriteLine(line.Text.ReplaceLineEndings(" "));
        };
        for (game.Start().ToSea(); ; game.Run(10, step: 0.25f))
            Console.WriteLine(game.ClosePopups().Service<CharacterService>().Experience);
    }

    private List<string> LinesOfOneLife(string folder, bool atSea, int milliseconds)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(KillSoakBenchmark).Assembly.Location, Name])
        {
            RedirectStandardOutput = true,
            Environment = { [FolderVariable] = folder },
        };
        using var life = Process.Start(start)!;
        life.StandardOutput.ReadLine();
        var first = atSea ? life.StandardOutput.ReadLine() ?? "it ended before the sea" : "";
        var endedByItself = life.WaitForExit(milliseconds);
        life.Kill();
        var rest = life.StandardOutput.ReadToEnd();
        return [.. $"{first}\n{rest}\n{(endedByItself ? "it ended by itself" : "")}".Split('\n', StringSplitOptions.RemoveEmptyEntries)];
    }
}
