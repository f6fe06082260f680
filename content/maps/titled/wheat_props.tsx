<?xml version="1.0" encoding="UTF-8"?>
<tileset name="wheat_props" tilewidth="160" tileheight="160" tilecount="14" columns="0">
 <tileoffset x="-20" y="30"/>
 <tile id="0"><image source="plain/tree.png"/></tile>
 <tile id="1"><image source="props/haystacks.png"/></tile>
 <tile id="2"><image source="plain/tree.png"/></tile>
 <tile id="3"><image source="plain/bushes.png"/></tile>
 <tile id="4"><image source="props/barn.png"/></tile>
 <tile id="5"><image source="props/windmill.png"/></tile>
 <tile id="6"><image source="plain/cottage.png"/></tile>
 <tile id="7"><image source="plain/wall.png"/></tile>
 <tile id="8"><image source="props/pole.png"/></tile>
 <tile id="9"><image source="props/ripple.png"/></tile>
 <tile id="10"><image source="plain/floes.png"/></tile>
 <tile id="11"><image source="plain/flowers.png"/></tile>
 <tile id="12"><image source="plain/pebbles.png"/></tile>
 <tile id="13"><image source="props/border_gold.png"/></tile>
</tileset>
