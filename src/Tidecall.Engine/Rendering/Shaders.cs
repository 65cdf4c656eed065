namespace Tidecall.Engine;

/// <summary>
/// The shaders that a 3D <see cref="Material"/> can name, and what they read. An unknown name is drawn as <see cref="Toon"/>.
/// </summary>
public static class Shaders
{
    /// <summary>
    /// Figures and scenery. Reads <see cref="Flash"/>, <see cref="Tint"/>, <see cref="Haze"/> and <see cref="GlowColor"/>; has the
    /// passes <see cref="OutlinePass"/> and <see cref="ShadowPass"/> and the keywords <see cref="Absorption"/> and <see cref="Fresnel"/>.
    /// </summary>
    public const string Toon = "Toon";

    /// <summary>
    /// See-through meshes without light. Reads <see cref="Tint"/>, <see cref="Light"/>, <see cref="Rim"/>; keyword
    /// <see cref="Crown"/>.
    /// </summary>
    public const string Unlit = "Unlit";

    /// <summary>A portal's skin. The red and green of the mesh's paint say where on the disc a corner lies.</summary>
    public const string Whirl = "Whirl";

    /// <summary>
    /// Reads <see cref="Deep"/>, <see cref="Mid"/>, <see cref="Shallow"/>, <see cref="Foam"/>, <see cref="Sheen"/>,
    /// <see cref="Glitter"/>.
    /// </summary>
    public const string Sea = "Sea";

    /// <summary>A colour that covers the model's own as far as its alpha says.</summary>
    public const string Flash = "_Flash";

    /// <summary>A colour that the model's own is multiplied by.</summary>
    public const string Tint = "_Color";

    /// <summary>How much of the haze reaches it, 1 unless set. Below 1 it is also seen from beyond the haze's end.</summary>
    public const string Haze = "_Haze";

    /// <summary>0 covers what lies behind, 1 only adds light.</summary>
    public const string Light = "_Light";

    /// <summary>1 makes it clear where it faces the camera, as a bubble is.</summary>
    public const string Rim = "_Rim";

    /// <summary>What the sea mirrors at a flat angle, the haze unless set: a warm haze alone would turn green water grey.</summary>
    public const string Sheen = "_Sheen";

    public const string GlowColor = "_GlowColor";
    public const string Deep = "_Deep", Mid = "_Mid", Shallow = "_Shallow", Foam = "_Foam", Glitter = "_Glitter";
    public const string OutlinePass = "Outline", ShadowPass = "Shadow";

    /// <summary>The model is drawn into the portal as the global portal values say.</summary>
    public const string Absorption = "_PORTALABSORPTION_ON";

    /// <summary>The model's rim shines as strongly as <see cref="Globals.Glow"/> says.</summary>
    public const string Fresnel = "_VFXFRESNEL_ON";

    /// <summary>The opacity is multiplied by <see cref="Globals.CrownOpacity"/>.</summary>
    public const string Crown = "_CROWN_ON";

    /// <summary>Global values that these shaders read.</summary>
    public static class Globals
    {
        /// <summary>Its z is how far the water has slid past; the sea repeats every <see cref="SeaWaves.Length"/> metres.</summary>
        public const string PlayerPosition = "playerPosition";

        /// <summary>The water's clock; the sea repeats every <see cref="SeaWaves.Period"/> seconds.</summary>
        public const string WaterTime = "_TimeWater";

        public const string PortalPosition = "PortalPos", PortalAmount = "_PortalAmount";
        public const string PortalRotation = "_PortalRotation", PortalRotationOffset = "_PortalRotationOffset";
        public const string Glow = "_GlowT", CrownOpacity = "OpacityCrown";
    }
}
