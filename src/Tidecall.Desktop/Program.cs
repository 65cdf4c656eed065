using Tidecall.Desktop;

return new DesktopProgram(args).Run(host => host.Step(0));
