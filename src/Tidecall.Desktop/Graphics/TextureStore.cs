using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>A texture's copy on the graphics card. Its colours are multiplied by their alpha.</summary>
/// <param name="IsUpsideDown">True for what was drawn into: v = 0 is its lowest row.</param>
/// <param name="MissingLevels">How many of the finest levels it lacks. The first alone has three quarters of a picture's pixels.</param>
public readonly record struct GpuTexture(uint Id, bool IsOpaque, bool IsUpsideDown, bool IsGrey = false, int MissingLevels = 0);

/// <summary>
/// Mirrors the engine's textures on the graphics card, from their first use until they are released. A large picture comes small, and
/// finer once it is shown so large that the difference can be seen.
/// </summary>
public sealed unsafe class TextureStore : IDisposable
{
    /// <summary>In pixels of a picture. What is larger fills the window, or is an atlas.</summary>
    private const int LargestToComeWhole = 256 * 256, LargestToComeTwice = 1080 * 1200;

    private readonly Dictionary<Texture, GpuTexture> uploaded = [];
    private readonly Dictionary<Texture, Surface> surfaces = [];
    private readonly Dictionary<Texture, Task<Decoded>> decoding = [];

    public int Count => uploaded.Count;

    /// <summary>When false, a picture that is still being decoded is left out of the frame instead of holding it up.</summary>
    public bool WaitsForWorkers { get; set; } = true;

    private Texture Clear { get; } = new();

    /// <summary>A texture without pixels that nothing has drawn into is clear.</summary>
    public GpuTexture Get(Texture texture)
    {
        if (uploaded.TryGetValue(texture, out var known))
            return known;

        if (!WaitsForWorkers && decoding.GetValueOrDefault(texture) is { IsCompleted: false })
            return Get(Clear);
        if (decoding.Remove(texture, out var job))
            return Upload(texture, job.GetAwaiter().GetResult());

        texture.Released += Free;
        return Upload(texture, Decode(texture, LevelsToSpare(texture)));
    }

    /// <summary>To be told of a picture that is drawn at this many pixels to one of its own.</summary>
    public void ShowAt(float scale, Texture texture)
    {
        var (missing, unseen) = (Get(texture).MissingLevels, 0);
        while (unseen < missing && scale <= 0.5f / (1 << unseen))
            unseen++;
        if (unseen == missing || decoding.ContainsKey(texture))
            return;

        // No finer than it is seen: a new picture of some megabytes costs a software driver several frames.
        if (WaitsForWorkers)
            Upload(texture, Decode(texture, unseen));
        else
            DecodeOnWorker(texture, unseen);
    }

    /// <summary>Has a worker decode it, ahead of its first use.</summary>
    public void Prepare(Texture texture)
    {
        if (texture.Png is null || uploaded.ContainsKey(texture) || decoding.ContainsKey(texture))
            return;

        texture.Released += Free;
        DecodeOnWorker(texture, LevelsToSpare(texture));
    }

    /// <summary>Uploads one of the textures that the workers are done with. False when there is none.</summary>
    public bool UploadPrepared()
    {
        foreach (var (texture, job) in decoding)
        {
            if (!job.IsCompleted)
                continue;

            decoding.Remove(texture);
            Settle(Upload(texture, job.GetAwaiter().GetResult()));
            return true;
        }

        return false;
    }

    /// <summary>Where to draw so that the texture shows it.</summary>
    public Surface SurfaceOf(Texture texture, bool hasDepth = false, bool isOpaque = false)
    {
        if (surfaces.TryGetValue(texture, out var surface))
            return surface;

        Free(texture);
        texture.Released += Free;
        surface = surfaces[texture] = new Surface(texture.Width, texture.Height, hasDepth);
        uploaded[texture] = new GpuTexture(surface.TextureId, isOpaque, IsUpsideDown: true);
        return surface;
    }

    public void Dispose()
    {
        foreach (var texture in uploaded.Keys.Concat(decoding.Keys).ToArray())
            Free(texture);
    }

    /// <summary>A software driver builds each shader anew for each way of sampling.</summary>
    internal IEnumerable<Texture> OneOfEachKind() => uploaded.Keys.Where(texture => texture.Png is not null).DistinctBy(texture =>
        (uploaded[texture].IsGrey, texture.HasMipmaps, texture.Repeats, int.IsPow2(texture.Width), int.IsPow2(texture.Height)));

    internal static void SetSampling(uint id, int shrinkFilter, bool repeats)
    {
        var wrap = repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, shrinkFilter);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, wrap);
    }

    private void Free(Asset asset)
    {
        var texture = (Texture)asset;
        texture.Released -= Free;
        if (decoding.Remove(texture, out var job))
            Raylib.UnloadImage(job.GetAwaiter().GetResult().Image);
        var wasUploaded = uploaded.Remove(texture, out var copy);
        if (surfaces.Remove(texture, out var surface))
            surface.Dispose();
        else if (wasUploaded)
            Rlgl.UnloadTexture(copy.Id);
    }

    /// <summary>
    /// Not the atlases, of which something is always shown finely. What fills the window would hold up a frame if it came twice, so
    /// there the window's size decides at once.
    /// </summary>
    private static int LevelsToSpare(Texture texture)
    {
        var (pixels, design, window) = (texture.Width * texture.Height, Canvas.DesignSize, Device.Current.ScreenSize);
        if (texture is not { Png: not null, HasMipmaps: true } || pixels <= LargestToComeWhole || pixels > design.X * design.Y)
            return 0;

        return pixels <= LargestToComeTwice ? 2 : Math.Min(window.X / design.X, window.Y / design.Y) <= 0.5f ? 1 : 0;
    }

    /// <summary>Mesa keeps a picture twice until something is drawn with it, so here is a draw that leaves no trace.</summary>
    private static void Settle(GpuTexture copy)
    {
        Rlgl.SetTexture(copy.Id);
        Rlgl.Begin(DrawMode.Quads);
        for (var corner = 0; corner < 4; corner++)
            Rlgl.Vertex2f(0, 0);
        Rlgl.End();
        Rlgl.SetTexture(0);
        Rlgl.DrawRenderBatchActive();
    }

    private GpuTexture Upload(Texture texture, Decoded decoded)
    {
        var (image, isOpaque, missingLevels) = decoded;
        if (uploaded.Remove(texture, out var smaller))
            Rlgl.UnloadTexture(smaller.Id);

        var id = Rlgl.LoadTexture(image.Data, image.Width, image.Height, image.Format, image.Mipmaps);
        var levels = image.Mipmaps;
        if (texture.HasMipmaps && levels == 1)
            Rlgl.GenTextureMipmaps(id, image.Width, image.Height, image.Format, &levels);

        // One level instead of a blend of two: half the work for a software renderer.
        SetSampling(id, levels > 1 ? Rlgl.TEXTURE_FILTER_LINEAR_MIP_NEAREST : Rlgl.TEXTURE_FILTER_LINEAR, texture.Repeats);
        Raylib.UnloadImage(image);
        var isGrey = image.Format == PixelFormat.UncompressedGrayscale;
        return uploaded[texture] = new GpuTexture(id, isOpaque, IsUpsideDown: false, isGrey, missingLevels);
    }

    // A method of its own, because its closure would be made at each call of the one that rarely gets here.
    private void DecodeOnWorker(Texture texture, int missingLevels) =>
        decoding[texture] = Task.Run(() => Decode(texture, missingLevels));

    private static Decoded Decode(Texture texture, int missingLevels)
    {
        var image = ImageOf(texture);
        var isOpaque = image.Format != PixelFormat.UncompressedR8G8B8A8
            || Premultiply(new Span<byte>(image.Data, image.Width * image.Height * 4));
        if (texture.HasMipmaps && image.Format == PixelFormat.UncompressedR8G8B8A8)
            MipChain.AddTo(ref image);
        missingLevels = Math.Min(missingLevels, image.Mipmaps - 1);
        for (var level = 0; level < missingLevels; level++)
            MipChain.DropFinest(ref image);
        return new Decoded(image, isOpaque, missingLevels);
    }

    private static Raylib_cs.Image ImageOf(Texture texture)
    {
        if (texture.Png is not null && Raylib.LoadImageFromMemory(".png", texture.Png) is var decoded && decoded.Data != null)
        {
            if (decoded.Format != PixelFormat.UncompressedGrayscale)
                Raylib.ImageFormat(ref decoded, PixelFormat.UncompressedR8G8B8A8);
            return decoded;
        }

        if (texture.Png is not null)
            PlatformLog.Error($"The picture '{texture.Name}' can't be decoded: it is damaged, or there is no memory for it.", texture);
        if (texture.Pixels is null)
            return Raylib.GenImageColor(1, 1, Raylib_cs.Color.Blank);

        var image = Raylib.GenImageColor(texture.Width, texture.Height, Raylib_cs.Color.Blank);
        texture.Pixels.CopyTo(new Span<byte>(image.Data, texture.Width * texture.Height * 4));
        return image;
    }

    /// <summary>Returns whether every pixel is opaque.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static bool Premultiply(Span<byte> pixels)
    {
        var isOpaque = true;
        foreach (ref var pixel in MemoryMarshal.Cast<byte, uint>(pixels))
        {
            var alpha = pixel >> 24;
            if (alpha == 255)
                continue;

            isOpaque = false;
            var redAndBlue = ((pixel & 0xFF00FF) * alpha + 0x800080) >> 8 & 0xFF00FF;
            var green = ((pixel & 0xFF00) * alpha + 0x8000) >> 8 & 0xFF00;
            pixel = redAndBlue | green | alpha << 24;
        }

        return isOpaque;
    }

    private readonly record struct Decoded(Raylib_cs.Image Image, bool IsOpaque, int MissingLevels);
}
