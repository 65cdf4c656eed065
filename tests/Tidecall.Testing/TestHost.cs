namespace Tidecall.Testing;

public sealed class TestHost;
