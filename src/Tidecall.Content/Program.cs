/*
 * Runs the content modules in parallel on one ContentWriter, then the finishers one by one in the
 * order of their type names, and makes the target folder match the encoded files. The exit code is
 * 0 on success, 2 without exactly one argument and 1 on failure.
 */
using System.Diagnostics;
using Tidecall.Content;

if (args is not [var target])
{
    Console.Error.WriteLine("Give the folder to write the content into.");
    return 2;
}

try
{
    var content = new ContentWriter();
    Parallel.ForEach(All<IContentModule>(), module => module.Build(content));
    All<IContentFinisher>().ForEach(finisher => finisher.Finish(content));

    var files = content.Encode();
    var folder = new SafeFolder(target);
    // Files that this run did not produce are deleted, so the folder must hold nothing else. Files
    // with equal bytes are not written again.
    folder.ListFiles(".", recursive: true).Except(files.Keys).ToList().ForEach(folder.Delete);
    foreach (var (path, bytes) in files.Where(file =>
        !folder.FileExists(file.Key) || !folder.ReadBytes(file.Key).SequenceEqual(file.Value)))
        folder.WriteBytes(path, bytes);
    return 0;
}
catch (Exception failure)
{
    // The first line has the form that the build shows as an error, with the place in our sources.
    foreach (var cause in (failure as AggregateException)?.Flatten().InnerExceptions ?? [failure])
    {
        // A TypeInitializationException only names the type that failed, so the message and the
        // place come from the exception that began it.
        var told = cause is TypeInitializationException ? cause.GetBaseException() : cause;
        Console.Error.WriteLine($"{PlaceOf(told)} : error : {told.Message}\n{cause}");
    }

    return 1;
}

// The types need a public parameterless constructor.
static List<T> All<T>() =>
[
    .. typeof(ContentWriter).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(T)))
        .OrderBy(type => type.FullName, StringComparer.Ordinal)
        .Select(type => (T)Activator.CreateInstance(type)!),
];

static string PlaceOf(Exception failure) =>
    new StackTrace(failure, fNeedFileInfo: true).GetFrames().FirstOrDefault(frame => frame.GetFileName() is not null) is { } frame
        ? $"{frame.GetFileName()}({frame.GetFileLineNumber()})"
        : "content";
