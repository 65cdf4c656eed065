namespace Tidecall.Core.Tests;

/// <summary>In this namespace the game's own <see cref="Core.Assert"/> would otherwise hide the test library's.</summary>
internal sealed class Assert : Xunit.Assert;
