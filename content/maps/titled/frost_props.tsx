<?xml version="1.0" encoding="UTF-8"?>
<tileset name="frost_props" tilewidth="160" tileheight="160" tilecount="14" columns="0">
 <tileoffset x="-20" y="30"/>
 <tile id="0"><image source="props/tank_snow.png"/></tile>
 <tile id="1"><image source="snow/rocks.png"/></tile>
 <tile id="2"><image source="snow/firs.png"/></tile>
 <tile id="3"><image source="snow/rocks.png"/></tile>
 <tile id="4"><image source="props/hall_snow.png"/></tile>
 <tile id="5"><image source="props/chimney_snow.png"/></tile>
 <tile id="6"><image source="props/wagon_snow.png"/></tile>
 <tile id="7"><image source="snow/wall.png"/></tile>
 <tile id="8"><image source="props/pole.png"/></tile>
 <tile id="9"><image source="props/ripple.png"/></tile>
 <tile id="10"><image source="snow/floes.png"/></tile>
 <tile id="11"><image source="snow/flowers.png"/></tile>
 <tile id="12"><image source="snow/pebbles.png"/></tile>
 <tile id="13"><image source="snow/border.png"/></tile>
</tileset>
