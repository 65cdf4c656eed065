using System.Globalization;
using static Tidecall.Proto.LoginTrackingData.Types;

namespace Tidecall.Game.Session;

/// <summary>Describes the device for the login. Graphics memory and ASTC stay zero: the window does not learn of them.</summary>
public static class DeviceInfoHelper
{
    public static bool IsMockBuild => false;

    // The schema has no value for a desktop, and these two are what servers expect of this client.
    public static Platform GetOperatingSystemType() => Platform.Android;

    public static Store GetStore() => Store.GooglePlay;

    public static DeviceInfo GetDeviceInfo()
    {
        var device = Device.Current;
        return new DeviceInfo
        {
            Model = device.Model,
            OsVersion = device.System,
            SystemMemorySize = device.MemoryMegabytes,
            ScreenWidth = (int)device.ScreenSize.X,
            ScreenHeight = (int)device.ScreenSize.Y,
            GraphicsShaderLevel = (int)Math.Round(GetGraphicsDeviceVersion("OpenGL") * 10),
            ProcessorFrequency = device.ProcessorMegahertz,
            ProcessorCount = device.ProcessorCount,
            OpenGLVersion = GetGraphicsDeviceVersion("OpenGL"),
            VulkanVersion = GetGraphicsDeviceVersion("Vulkan"),
        };
    }

    /// <summary>The first number in the driver's version text if that names the API, otherwise 0. Of 3.3.0 it is 3.3.</summary>
    public static double GetGraphicsDeviceVersion(string api)
    {
        var text = Device.Current.GraphicsVersion;
        if (!text.Contains(api, StringComparison.OrdinalIgnoreCase))
            return 0;

        foreach (var piece in text.Split(' '))
        {
            var number = string.Join('.', piece.Split('.').Take(2));
            if (double.TryParse(number, NumberStyles.Any, CultureInfo.InvariantCulture, out var version))
                return version;
        }

        return 0;
    }
}
