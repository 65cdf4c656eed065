using Tidecall.Desktop;
using Tidecall.Game.App;

#if DEBUG
return new DesktopProgram(args).Run(GameProgram.StartForDevelopment);
#else
return new DesktopProgram(args).Run(GameProgram.Start);
#endif
