global using Quillet.Engine;
