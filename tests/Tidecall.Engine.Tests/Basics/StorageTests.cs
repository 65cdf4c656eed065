/*
 * Checks that preferences, secrets and plain files survive restarts, failed saves, damage and
 * locked files. Each TestHost opened on the same folder stands for one run of the program, and
 * disposing it writes what was set. Tests prepare the files on disk between such runs and then
 * look at the values, the log and the files left over. A host must be closed before the next one
 * opens or the folder is deleted.
 */
using System.Text;

namespace Tidecall.Engine.Tests;

public sealed class StorageTests : IDisposable
{
    /// <summary>
    /// The test framework creates a new instance for every test case, so each case works in an
    /// empty folder of its own.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("tidecall-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Preferences_and_secrets_outlast_a_run_and_secrets_are_not_readable()
    {
        using (new TestHost(folder))
        {
            Preferences.SetFloat("volume", 0.25f);
            // The lazy text contains quotes, which must survive being written to the file and read
            // back.
            Preferences.SetString("long", new Lazy<string>(() => "\"text\""));
            Secrets.Set("token", "open sesame");
        }

        using var host = new TestHost(folder);
        Assert.Equal("\"text\"", Preferences.GetString("long"));
        // The secret's key is unknown to the preferences, so GetInt returns its fallback of 3.
        Assert.Equal((0.25f, "open sesame", 3), (Preferences.GetFloat("volume"), Secrets.Get("token"), Preferences.GetInt("token", 3)));
        Assert.DoesNotContain("sesame", DataFolder.Files.ReadText(Preferences.FileName));
    }

    [Fact]
    public void A_save_that_fails_is_told_of_and_made_up_for()
    {
        using var host = new TestHost(folder);
        Preferences.SetString("long", "before");
        Save();
        // The factory throws only when the value is asked for, which happens during the save and
        // not in SetString.
        Preferences.SetString("long", new Lazy<string>(() => throw new InvalidOperationException("no words")));
        Preferences.SetString("short", "other");
        Save();
        Assert.Contains("no words", Assert.Single(host.Log).Text);
        Assert.True(Preferences.IsFailing);
        // The failing key keeps the text it had in the last good save, and the other key is
        // written regardless.
        Assert.All(["before", "other"], text => Assert.Contains(text, DataFolder.Files.ReadText(Preferences.FileName)));

        Preferences.SetString("long", new Lazy<string>(() => "text"));
        Save();
        Assert.Contains("text", DataFolder.Files.ReadText(Preferences.FileName));
        Assert.False(Preferences.IsFailing);

        static void Save()
        {
            Preferences.Save();
            // The tests read the file right after this, so the save must have reached the disk by
            // then.
            Preferences.Flush();
        }
    }

    /// <summary>
    /// The cases are an empty file, JSON cut off in the middle, and valid JSON that is not an
    /// object.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"volume\": \"0.")]
    [InlineData("[1]")]
    public void Damaged_preferences_cost_only_themselves(string text)
    {
        File.WriteAllText(Path.Combine(folder, Preferences.FileName), text);
        // A directory occupies the first name for the damaged file, so the text must be kept under
        // another one; Damage.KeptIn tells which.
        Directory.CreateDirectory(Path.Combine(folder, Preferences.FileName + ".damaged"));
        using var host = new TestHost(folder);
        Assert.Equal(1, Preferences.GetFloat("volume", 1));
        Assert.Contains("damaged", Assert.Single(host.Log).Text);
        Assert.Equal(text, File.ReadAllText(Preferences.Damage!.KeptIn));
        // There was no earlier save to fall back on, so the loss is not made up for.
        Assert.False(Preferences.Damage.IsMadeUpFor);
    }

    /// <summary>A missing one is also what a kill or a full disk leaves behind just after a damaged one was found.</summary>
    [Theory]
    [InlineData("")]
    [InlineData(null)]
    public void Damaged_or_missing_preferences_go_back_to_the_save_before(string? text)
    {
        // Two runs leave 2 in the file and 1 in the save before it, so reading 1 later proves that
        // the older save was used.
        foreach (var depth in new[] { 1, 2 })
        {
            using var run = new TestHost(folder);
            Preferences.SetInt("depth", depth);
        }

        File.Delete(Path.Combine(folder, Preferences.FileName));
        if (text is not null)
            File.WriteAllText(Path.Combine(folder, Preferences.FileName), text);
        // The second start must find the same value, which shows that the recovery lasts beyond
        // the run that made it.
        foreach (var _ in new[] { "at once", "and for good" })
        {
            using var host = new TestHost(folder);
            Assert.Equal(1, Preferences.GetInt("depth"));
        }
    }

    [Fact]
    public void What_was_put_aside_stays_and_a_save_before_that_cannot_be_read_ends_no_start()
    {
        var (file, damages) = (Path.Combine(folder, Preferences.FileName), new[] { "one", "two", "three" });
        foreach (var damage in damages)
        {
            File.WriteAllText(file, damage);
            File.WriteAllText(SafeFolder.PreviousOf(file), "before " + damage);
            // The exclusive handle makes the earlier save unreadable during the start. It is
            // declared before the host and therefore released after it, so the host's closing save
            // also runs while the file is held.
            using var held = new FileStream(SafeFolder.PreviousOf(file), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            using var host = new TestHost(folder);
            Preferences.SetInt("depth", 1);
            Assert.Single(host.Log);
        }

        var kept = Directory.GetFiles(folder, "*.damaged*").Select(File.ReadAllText);
        // Three rounds must leave six files, the damaged text and the earlier save of each, with
        // none overwritten by a later round.
        Assert.Equal(damages.Concat(damages.Select(damage => "before " + damage)).Order(), kept.Order());
    }

    [Theory]
    [InlineData("edited")]
    [InlineData("edited, with a mark at its begin")]
    [InlineData("of an earlier version")]
    public void The_file_that_is_there_serves(string kind)
    {
        var file = Path.Combine(folder, Preferences.FileName);
        foreach (var depth in new[] { 1, 2 })
        {
            using var run = new TestHost(folder);
            Preferences.SetInt("depth", depth);
        }

        // Values are stored as quoted text. The file now says 3 while the save before it says 1,
        // so the result shows which one was read.
        var text = File.ReadAllText(file).Replace("\"2\"", "\"3\"");
        // The encoding's flag puts a byte order mark at the start of the file in the "mark" case
        // only.
        File.WriteAllText(file, kind == "of an earlier version" ? """{"depth":"3"}""" : text, new UTF8Encoding(kind.Contains("mark")));
        using var host = new TestHost(folder);
        Assert.Equal(3, Preferences.GetInt("depth"));
        Assert.Empty(host.Log);
    }

    [Fact]
    public async Task A_file_that_another_program_holds_for_a_moment_is_read()
    {
        var files = new SafeFolder(folder);
        files.WriteText("held", "text");
        // Nobody else can open the file until this handle is disposed. Reading starts meanwhile,
        // so it has to wait or try again instead of failing at once.
        var scanner = new FileStream(files.FullPath("held"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        var reading = Task.Run(() => files.ReadText("held"));
        await Task.Delay(50);
        scanner.Dispose();
        Assert.Equal("text", await reading);
    }

    /// <summary>
    /// The second path begins inside the folder and climbs out later, so a check of the first part
    /// alone would miss it. Writing throws, while loading a resource answers null.
    /// </summary>
    [Theory]
    [InlineData("../outside")]
    [InlineData("a/../../outside")]
    [InlineData("/outside")]
    public void No_path_leads_out_of_a_folder(string path)
    {
        using var host = new TestHost(folder);
        Assert.Throws<IOException>(() => DataFolder.Files.WriteText(path, ""));
        Assert.Null(Resources.LoadText(path));
    }
}
