namespace Tidecall.Testing;
